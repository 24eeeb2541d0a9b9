import { type AtRule, atRule, type Declaration, list, type Plugin, type Rule } from 'postcss'

// CSS for web views as old as iOS 15 and Chrome 87, as far as the build's target does not cover it.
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

const when = (params: string, ...nodes: Rule[]) => atRule({ name: 'supports', params, nodes })

/**
 * Adds `hidden` as a fallback for `clip`. Uses `@supports`, because the minifier removes a duplicate
 * property.
 */
function hideInsteadOfClip(declaration: Declaration) {
  const rule = declaration.parent as Rule
  rule.after(when('(overflow: clip)', rule.clone({ nodes: [declaration.clone()] })))
  declaration.value = 'hidden'
}

/**
 * Where `:where()` is unknown, these rules get the specificity of their classes. `button:where(.large)` loses
 * the element's name, which would add to it. Adjacent rules share one `@supports`.
 */
function unwrapWhere(rules: Rule[]) {
  let condition: AtRule | undefined
  for (const [index, rule] of rules.entries()) {
    const isNeighbour = index > 0 && rule.prev() === rules[index - 1]
    if (!condition || !isNeighbour) rule.before((condition = when('not selector(:where(*))')))
    const selector = rule.selector.replace(/(?:(?<![\w.:#-])\w+(\[[^\]]*\])?)?:where\(([^()]*)\)/g, '$1$2')
    condition.append(rule.clone({ selector }))
  }
}

export const olderWebViews: Plugin = {
  postcssPlugin: 'older-web-views',
  Once(root) {
    const declarations: Declaration[] = []
    const rules: Rule[] = []
    root.walkDecls(declaration => void declarations.push(declaration))
    root.walkRules(/:where\(/, rule => void rules.push(rule))

    for (const declaration of declarations) {
      const { prop, value } = declaration
      if (/^(translate|rotate|scale)$/.test(prop)) toTransform(declaration)
      else if (/^overflow(-[xy])?$/.test(prop) && value === 'clip') hideInsteadOfClip(declaration)
      else if (prop === 'transition')
        declaration.value = value.replace(/\b(translate|rotate|scale)\b/g, 'transform')
    }
    unwrapWhere(rules)
  },
}
