import { memoize } from 'es-toolkit'
import type { Rolldown } from 'vite'

const LIGHT = /\/src\/(core|ui)\/|~icons\/|\/node_modules\/(es-toolkit|@vueuse)\/|^\0/
const STUDIO_FOLDER = /\/src\/studio\/(\w+)\//

/**
 * Left alone, the bundler makes a file of every few lines that two pages share, and a page waits for seventy of
 * them: each request costs a phone more than those lines do. So what many pages use travels together.
 */
export function chunkGroups(rootPage: string): Rolldown.CodeSplittingGroup[] {
  let modules: Rolldown.ChunkingContext
  const withImports = memoize((first: string) => {
    // a set also walks over what is added on the way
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
    // the floors of studio/ keep these files from importing each other in a circle
    { ...group('studio', id => id.match(STUDIO_FOLDER)?.[1]), minShareCount: 5 },
  ]
}
