// Installs the packages, and optionally Chromium for the browser tests. `--port` checks that the app's port is free.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, statSync } from 'node:fs'
import { createServer } from 'node:net'
import { PORT } from './port.js'

// on Windows, only the shell finds npm
const run = command => spawnSync(command, { stdio: 'inherit', shell: true })

function fail(text) {
  console.error(text)
  process.exit(1)
}

function installChromium() {
  const isRoot = process.getuid?.() === 0
  const system = existsSync('/etc/os-release') ? readFileSync('/etc/os-release', 'utf8') : ''
  // Ubuntu's package of this name contains no browser
  if (isRoot && /^ID=debian$/m.test(system))
    run('apt-get update && apt-get install --yes --no-install-recommends chromium fonts-wqy-microhei')
  else run(`npx playwright install --no-shell ${isRoot ? '--with-deps ' : ''}chromium`)
}

const installed = 'node_modules/.package-lock.json'
const isCurrent = () =>
  existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs
if (!isCurrent()) {
  // also where NODE_ENV is "production"
  run('npm ci --include=dev')
  if (!isCurrent()) fail('npm has not installed all packages. Run "npm ci" to see why.')
}

if (process.argv.includes('--browser')) {
  // this file needs the packages
  const { chromiumPath } = await import('./chromium.js')
  const isMissing = () => !existsSync(chromiumPath())
  if (isMissing()) installChromium()
  if (isMissing()) fail('The browser tests need Chromium: install it, or name its path in CHROMIUM_PATH.')
}

if (process.argv.includes('--port')) {
  const server = createServer()
  server.once('error', ({ message }) => fail(`${message}. Choose another port with PORT=${PORT + 1}.`))
  server.listen(PORT, '127.0.0.1', () => server.close())
}
