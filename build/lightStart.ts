import { relative } from 'node:path'
import type { Plugin } from 'vite'

/**
 * What the first screen does without: four folders of studio/, and VueUse. That is one module, so a single
 * function of it would bring along all that any page uses.
 */
const LATE = /\/src\/studio\/(order|pay|price|reservation)\/|\/@vueuse\//

/** Fails the build when their code gets into the app's entry chunk, or into a chunk that it waits for. */
export const lightStart = (rootPage: string): Plugin => ({
  name: 'light-start',
  generateBundle(_options, bundle) {
    const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
    // the shell's copy of the app is one script, read from the phone's own files
    if (chunks.length === 1) return
    const entry = chunks.find(chunk => chunk.isEntry && chunk.facadeModuleId === rootPage)
    if (!entry) return this.error(`No chunk starts from ${rootPage}.`)

    // a set also walks over what is added on the way
    const atStart = new Set([entry])
    for (const { imports } of atStart)
      for (const chunk of chunks) if (imports.includes(chunk.fileName)) atStart.add(chunk)

    const modules = [...atStart].flatMap(chunk => Object.entries(chunk.modules))
    const intruders = modules.filter(([id, { renderedLength }]) => LATE.test(id) && renderedLength)
    if (!intruders.length) return

    const short = (id: string) => relative('.', id)
    const lines = intruders.map(([id]) => {
      const importers = modules.filter(([other]) => this.getModuleInfo(id)?.importers.includes(other))
      return `  ${short(id)}, imported by ${importers.map(([other]) => short(other)).join(', ')}`
    })
    this.error(`The start must do without these; reach them by import():\n${lines.join('\n')}`)
  },
})
