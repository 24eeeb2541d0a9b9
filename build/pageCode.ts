import type { Plugin } from 'vite'

const INDEX = '\0page-code'
const IMPORT = /\bimport\((['"])[^'"]+\1\)/g

/**
 * Each `import()` adds the names of all files of a page to its chunk. This moves those of the page table to a
 * separate chunk, so that the start does not grow with the number of pages.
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

    // load that chunk at once when the first page is not the home tab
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
