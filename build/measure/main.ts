import { readdirSync } from 'node:fs'
import { type Area, openBench } from './bench'

// `npm run measure` runs all files in `areas/`, and `npm run measure -- home product` only these two.
const known = readdirSync(new URL('areas', import.meta.url)).map(file => file.replace(/\.ts$/, ''))
const asked = process.argv.slice(2)
const unknown = asked.find(name => !known.includes(name))
if (unknown) throw new Error(`"${unknown}" is none of the areas: ${known.join(', ')}`)

for (const name of asked.length ? asked : known) {
  const { default: measure } = (await import(`./areas/${name}.ts`)) as { default: Area }
  const bench = await openBench()
  const rows = await measure(bench).finally(bench.close)
  console.log(`\n${name}`)
  for (const [what, result] of Object.entries(rows)) console.log(`  ${what.padEnd(64)}${result}`)
}
