import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const STUDIO = fileURLToPath(new URL('../src/studio/', import.meta.url))

/**
 * A hash of `src/studio`, which defines the saved Pinia stores. Any change there invalidates saved states, which is
 * sometimes unnecessary but always safe.
 */
export function stateShape() {
  const files = readdirSync(STUDIO, { recursive: true, encoding: 'utf8' })
  const hash = createHash('sha1')
  for (const file of files.filter(name => /(?<!\.test)\.ts$/.test(name)).sort())
    hash.update(readFileSync(STUDIO + file))
  return hash.digest().readUInt32BE()
}
