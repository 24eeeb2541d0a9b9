/** Parameters of a link that log a customer in. They leave the address at once, and the next page gets them. */
export const LINK_TOKENS = ['x_stream_id', 'xStreamId', 'temp_token']

export const withoutTokens = <Value>(params: Record<string, Value>) =>
  Object.fromEntries(Object.entries(params).filter(([name]) => !LINK_TOKENS.includes(name)))

/** The login token among the parameters of a link, under either of its names. */
export const loginTokenIn = (params: Record<string, unknown>) =>
  [params.x_stream_id, params.xStreamId].find(
    (token): token is string => typeof token === 'string' && !!token,
  )

/** Parts an address from the tokens in its query. */
export function splitTokens(address: string) {
  const tokens: Record<string, string> = {}
  const rest = address.replace(/\?([^#]*)/, (_, query: string) => {
    const kept = query.split('&').filter(pair => {
      const [[name, value] = ['', '']] = new URLSearchParams(pair)
      if (!LINK_TOKENS.includes(name)) return true
      tokens[name] = value
    })
    return kept.length ? `?${kept.join('&')}` : ''
  })
  return { rest, tokens }
}

/**
 * Takes the tokens out of the address with which the app was started, before and behind the "#": every request
 * would carry them as its referrer, and analytics as the page.
 */
export function takeTokensFromAddress() {
  const [search, hash] = [location.search, location.hash].map(splitTokens)
  const tokens = { ...search.tokens, ...hash.tokens }
  if (Object.keys(tokens).length)
    history.replaceState(history.state, '', location.pathname + search.rest + hash.rest)
  return tokens
}
