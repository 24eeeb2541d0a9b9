// Installs the packages, and optionally Chromium for the browser tests. `--port` checks that the app's port is free.
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { createServer } from 'node:net'
import { chromiumPath } from './chromium.js'
import { PORT } from './port.js'

function run(command) {
  // on Windows, only the shell finds npm
  const { status } = spawnSync(command, { stdio: 'inherit', shell: true })
  if (status !== 0) process.exit(status ?? 1)
}

function fail(text) {
  console.error(text)
  process.exit(1)
}

const installed = 'node_modules/.package-lock.json'
const isCurrent = () =>
  existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs
if (!isCurrent()) {
  run('npm ci')
  // npm can give up without an error code
  if (!isCurrent()) fail('npm has not installed all packages. Run "npm ci" to see why.')
}

if (process.argv.includes('--browser') && !chromiumPath()) {
  const mayInstall = existsSync('/etc/debian_version') && process.getuid?.() === 0
  if (!mayInstall) fail('The browser tests need Chromium: install it, or name its path in CHROMIUM_PATH.')
  run('apt-get update')
  run('apt-get install --yes --no-install-recommends chromium fonts-wqy-microhei')
}

if (process.argv.includes('--port')) {
  const server = createServer()
  server.once('error', ({ message }) => fail(`${message}. Choose another port with PORT=${PORT + 1}.`))
  server.listen(PORT, '127.0.0.1', () => server.close())
}
