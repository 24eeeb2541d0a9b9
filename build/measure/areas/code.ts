import { gzipSync } from 'node:zlib'
import { countBy, maxBy, sumBy } from 'es-toolkit'
import { build, type Rolldown } from 'vite'
import { inKilobytes } from '../rounds'

/** The size of each page's scripts and styles, without those of the start and the UI kit. */
export default async () => {
  const { output } = (await build({ logLevel: 'error', build: { write: false } })) as Rolldown.RolldownOutput
  const files = new Map(output.map(file => [file.fileName, file]))
  const chunks = output.filter(file => file.type === 'chunk')

  function neededBy(first: Rolldown.OutputChunk) {
    // iterating a set includes elements added meanwhile
    const needed = new Set([first.fileName])
    for (const name of needed) {
      const file = files.get(name)!
      if (file.type === 'chunk')
        [...file.imports, ...(file.viteMetadata?.importedCss ?? [])].forEach(next => needed.add(next))
    }
    return [...needed]
  }
  const sizeOf = (names: string[]) =>
    sumBy(names, name => {
      const file = files.get(name)!
      return gzipSync(file.type === 'chunk' ? file.code : file.source).length
    })

  const chunkNamed = (name: string) => chunks.find(chunk => chunk.name === name)!
  const [start, common] = ['start', 'kit'].map(name => neededBy(chunkNamed(name)))
  const pages = chunkNamed('_page-code').dynamicImports.map(file => {
    const chunk = files.get(file) as Rolldown.OutputChunk
    return { name: chunk.name, needs: neededBy(chunk).filter(name => !common.includes(name)) }
  })
  const users = countBy(
    pages.flatMap(({ needs }) => needs),
    name => name,
  )

  function largest(counts: (file: string) => boolean) {
    const sizes = pages.map(({ name, needs }) => ({ name, size: sizeOf(needs.filter(counts)) }))
    const { name, size } = maxBy(sizes, ({ size }) => size)!
    return `${inKilobytes(size)} (${name})`
  }

  return {
    'the kit, which follows the first screen, gzip': inKilobytes(sizeOf(common) - sizeOf(start)),
    "the largest page's own code, gzip": largest(file => users[file] === 1),
    'the largest page with what it shares with others, gzip': largest(() => true),
  }
}
