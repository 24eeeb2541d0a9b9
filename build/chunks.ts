import { memoize } from 'es-toolkit'
import type { Rolldown } from 'vite'

const LIGHT = /\/src\/(core|ui)\/|~icons\/|\/node_modules\/(es-toolkit|@vueuse)\/|^\0/
const STUDIO_FOLDER = /\/src\/studio\/(\w+)\//

/**
 * By default, the bundler creates a file for every few lines that two pages share, and a page then loads up
 * to seventy files. On a phone, each request costs more than those lines. So widely used code is grouped into
 * a few files.
 */
export function chunkGroups(rootPage: string): Rolldown.CodeSplittingGroup[] {
  let modules: Rolldown.ChunkingContext
  const withImports = memoize((first: string) => {
    // iterating a set includes elements added meanwhile
    const found = new Set([first])
    for (const id of found) modules.getModuleInfo(id)?.importedIds.forEach(next => found.add(next))
    return found
  })
  const group = (debugName: string, nameOf: (id: string) => string | false | undefined) => ({
    debugName,
    includeDependenciesRecursively: false,
    name: (id: string, context: Rolldown.ChunkingContext) => ((modules = context), nameOf(id) || null),
  })

  const isOfStart = (id: string) => withImports(rootPage).has(id)
  const isLight = (id: string) => [...withImports(id)].every(each => isOfStart(each) || LIGHT.test(each))
  const startsTheApp = (id: string) => id === rootPage || id.endsWith('/app/main.ts')

  return [
    { ...group('start', id => isOfStart(id) && !startsTheApp(id) && 'start'), tags: ['$initial'] },
    { ...group('kit', id => LIGHT.test(id) && isLight(id) && 'kit'), minShareCount: 4 },
    // no circular imports, since the folders of studio/ have an order, see eslint.config.js
    { ...group('studio', id => id.match(STUDIO_FOLDER)?.[1]), minShareCount: 5 },
  ]
}
