import type { Plugin } from 'vite'

const INDEX = '\0page-code'
const IMPORT = /\bimport\((['"])[^'"]+\1\)/g

/**
 * Each `import()` costs the chunk that it stands in the names of all files that the page needs. Those of the
 * page table move to a chunk of their own, so that the start does not grow with the number of pages.
 */
export function pageCode(table: string): Plugin {
  let imports: string[] = []
  return {
    name: 'page-code',
    apply: 'build',
    transform: {
      filter: { id: table },
      handler(code) {
        imports = []
        const fromIndex = (call: string) => `pageCode(${imports.push(call) - 1})`
        const pageCode = `const pageCode = at => import('page-code').then(index => index.default[at]())`
        return { code: `${code.replace(IMPORT, fromIndex)}\n${pageCode}`, map: null }
      },
    },
    resolveId: { filter: { id: /^page-code$/ }, handler: () => INDEX },
    load: id => (id === INDEX ? `export default [${imports.map(call => `() => ${call}`).join()}]` : null),

    // whoever arrives at another page than the home tab needs that chunk at once
    transformIndexHtml(html, { bundle = {}, path }) {
      const index = Object.values(bundle).find(file => file.type === 'chunk' && file.facadeModuleId === INDEX)
      if (!index || path !== '/index.html') return
      const link = `Object.assign(document.createElement('link'),{rel:'preload',as:'fetch',crossOrigin:'',href:'./${index.fileName}'})`
      return html.replace(
        '</title>',
        `</title><script>location.hash.length>2&&document.head.append(${link})</script>`,
      )
    },
  }
}
