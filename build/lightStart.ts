import { relative } from 'node:path'
import type { Plugin } from 'vite'

/**
 * Code that the first screen must not include: four folders of studio/, and VueUse, which is a single module
 * and would add all functions that any page uses.
 */
const LATE_CODE = /\/src\/studio\/(order|pay|price|reservation)\/|\/@vueuse\//

/** Fails the build if that code is in a chunk that the app loads at the start. */
export const lightStart = (rootPage: string): Plugin => ({
  name: 'light-start',
  generateBundle(_options, bundle) {
    const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
    // the shell's version of the app is one local script
    if (chunks.length === 1) return
    const entry = chunks.find(chunk => chunk.isEntry && chunk.facadeModuleId === rootPage)
    if (!entry) return this.error(`No chunk starts from ${rootPage}.`)

    // iterating a set includes elements added meanwhile
    const atStart = new Set([entry])
    for (const { imports } of atStart)
      for (const chunk of chunks) if (imports.includes(chunk.fileName)) atStart.add(chunk)

    const modules = [...atStart].flatMap(chunk => Object.entries(chunk.modules))
    const lateModules = modules.filter(([id, { renderedLength }]) => LATE_CODE.test(id) && renderedLength)
    if (!lateModules.length) return

    const short = (id: string) => relative('.', id)
    const lines = lateModules.map(([id]) => {
      const importers = modules.filter(([other]) => this.getModuleInfo(id)?.importers.includes(other))
      return `  ${short(id)}, imported by ${importers.map(([other]) => short(other)).join(', ')}`
    })
    this.error(`The first screen must not load these modules. Import them dynamically:\n${lines.join('\n')}`)
  },
})
