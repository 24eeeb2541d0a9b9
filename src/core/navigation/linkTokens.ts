/** Link parameters that log a customer in. They are removed from the address and passed to the next page. */
export const LINK_TOKENS = ['x_stream_id', 'xStreamId', 'temp_token']

export const withoutTokens = <Value>(params: Record<string, Value>) =>
  Object.fromEntries(Object.entries(params).filter(([name]) => !LINK_TOKENS.includes(name)))

/** The login token in a link, which has two spellings. */
export const loginTokenIn = (params: Record<string, unknown>) =>
  [params.x_stream_id, params.xStreamId].find(
    (token): token is string => typeof token === 'string' && !!token,
  )

/** Separates an address from the login tokens in its query. */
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
 * Removes login tokens from the app's own address, since requests would send them as referrer, and analytics
 * as the page.
 */
export function takeTokensFromAddress() {
  const [search, hash] = [location.search, location.hash].map(splitTokens)
  const tokens = { ...search.tokens, ...hash.tokens }
  if (Object.keys(tokens).length)
    history.replaceState(history.state, '', location.pathname + search.rest + hash.rest)
  return tokens
}
