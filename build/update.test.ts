// @vitest-environment node
import { execFileSync } from 'node:child_process'
import {
  chmodSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  utimesSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { afterEach, beforeEach, expect, it } from 'vitest'

const UPDATE = fileURLToPath(new URL('../docs/deploy/update.sh', import.meta.url))

// the server runs Linux
const isWindows = process.platform === 'win32'

let folder: string
beforeEach(() => (folder = mkdtempSync(join(tmpdir(), 'update-'))))
afterEach(() => rmSync(folder, { recursive: true }))

function write(path: string, text = path) {
  mkdirSync(join(folder, path, '..'), { recursive: true })
  writeFileSync(join(folder, path), text)
  chmodSync(join(folder, path), 0o755)
}

function update(page: string, assets: string[]) {
  rmSync(join(folder, 'dist'), { recursive: true, force: true })
  write('dist/index.html', page)
  write('dist/policy.conf')
  for (const name of assets) write(`dist/assets/${name}`)
  const PATH = [join(folder, 'bin'), process.env.PATH].join(delimiter)
  execFileSync('sh', [UPDATE, 'site'], { cwd: folder, env: { ...process.env, PATH } })
}

it.skipIf(isWindows)('an update on the server keeps the files of earlier builds for a year', () => {
  write('bin/nginx', '#!/bin/sh')
  update('first', ['ancient.js', 'earlier.js', 'unchanged.js'])
  for (const [name, days] of Object.entries({ 'ancient.js': 400, 'earlier.js': 300, 'unchanged.js': 400 })) {
    const date = Date.now() / 1000 - days * 24 * 60 * 60
    utimesSync(join(folder, 'site/assets', name), date, date)
  }

  // newer versions of cp fail when they skip a file
  write('bin/cp', '#!/bin/sh\ncommand -p cp "$@" && [ "$1" != -n ]')
  update('second', ['unchanged.js', 'new.js'])
  expect(readdirSync(join(folder, 'site'))).toEqual(['assets', 'index.html', 'policy.conf'])
  expect(readFileSync(join(folder, 'site/index.html'), 'utf8')).toBe('second')
  expect(readdirSync(join(folder, 'site/assets'))).toEqual(['earlier.js', 'new.js', 'unchanged.js'])
})
