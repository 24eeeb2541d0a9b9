import { atRule, type Declaration, list, type Plugin, type Rule } from 'postcss'

// CSS for web views as old as iOS 15 and Chrome 88, as far as the build's target does not cover it.
// `src/app/polyfills.ts` has the polyfills for scripts.

/**
 * Converts `translate: 0 50%` to `transform: translate(0, 50%)`. An element can therefore only use one of
 * these properties.
 */
function toTransform(declaration: Declaration) {
  const { prop, value, parent } = declaration
  const places = parent!.nodes.filter(node => node.type === 'decl' && PLACING.test(node.prop))
  if (places.length > 1) throw declaration.error('Write one transform for all of these.')
  declaration.prop = 'transform'
  if (value !== 'none') declaration.value = `${prop}(${list.space(value).join(', ')})`
}
const PLACING = /^(translate|rotate|scale|transform)$/

/**
 * Adds `hidden` as a fallback for `clip`. Uses `@supports`, because the minifier removes a duplicate
 * property.
 */
function hideInsteadOfClip(declaration: Declaration) {
  const rule = declaration.parent as Rule
  const nodes = [rule.clone({ nodes: [declaration.clone()] })]
  rule.after(atRule({ name: 'supports', params: '(overflow: clip)', nodes }))
  declaration.value = 'hidden'
}

export const olderWebViews: Plugin = {
  postcssPlugin: 'older-web-views',
  Once(root) {
    const declarations: Declaration[] = []
    root.walkDecls(declaration => void declarations.push(declaration))

    for (const declaration of declarations) {
      const { prop, value } = declaration
      if (/^(translate|rotate|scale)$/.test(prop)) toTransform(declaration)
      else if (/^overflow(-[xy])?$/.test(prop) && value === 'clip') hideInsteadOfClip(declaration)
      else if (prop === 'transition')
        declaration.value = value.replace(/\b(translate|rotate|scale)\b/g, 'transform')
    }
  },
}
