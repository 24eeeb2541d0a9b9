import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const STUDIO = fileURLToPath(new URL('../src/studio/', import.meta.url))

/**
 * The number of the saved state's shape. The code of `src/studio` decides what the stores hold, so any change
 * there makes another number. That may drop a state that would still fit, but never restores one that does not.
 */
export function stateShape() {
  const files = readdirSync(STUDIO, { recursive: true, encoding: 'utf8' })
  const hash = createHash('sha1')
  for (const file of files.filter(name => /(?<!\.test)\.ts$/.test(name)).sort())
    hash.update(readFileSync(STUDIO + file))
  return hash.digest().readUInt32BE()
}
