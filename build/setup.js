// Installs the packages, and optionally Chromium for the browser tests. `--port` checks that the app's port is free.
import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, readFileSync, statSync } from 'node:fs'
import { createServer } from 'node:net'
import { setTimeout as sleep } from 'node:timers/promises'
import { PORT } from './port.js'

/** Taken while a command installs packages in this folder: two at once, as in two terminals, break each other. */
const INSTALL_PORT = 28100 + (statSync('.').ino % 800)

const isWindows = process.platform === 'win32'
// on Windows, only the shell finds npm
const run = command => spawnSync(command, { stdio: 'inherit', shell: true })

function fail(text) {
  console.error(text)
  process.exit(1)
}

/** Takes a port until this command ends, in whatever way. */
const take = port => once(createServer().listen(port, '127.0.0.1').unref(), 'listening')

const installed = 'node_modules/.package-lock.json'
const isCurrent = () =>
  existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs

async function waitForTurn() {
  const hasTurn = () => take(INSTALL_PORT).catch(({ code }) => code !== 'EADDRINUSE')
  if (await hasTurn()) return
  console.log(`Waiting for the packages, which another command is installing (port ${INSTALL_PORT}).`)
  do await sleep(500)
  while (!isCurrent() && !(await hasTurn()))
}

async function installPackages() {
  await waitForTurn()
  if (isCurrent()) return
  // `exec` leaves no shell between, so that `kill` reaches npm; also where NODE_ENV is "production"
  const npm = spawn(`${isWindows ? '' : 'exec '}npm ci --include=dev`, { stdio: 'inherit', shell: true })
  // left to itself, an interrupted npm goes on removing its packages while the next one installs them
  const stop = () => {
    npm.kill('SIGKILL')
    process.exit(130)
  }
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, stop)
  await once(npm, 'exit')
}

function installChromium() {
  const isRoot = process.getuid?.() === 0
  const system = existsSync('/etc/os-release') ? readFileSync('/etc/os-release', 'utf8') : ''
  // Ubuntu's package of this name contains no browser
  if (isRoot && /^ID=debian$/m.test(system))
    run('apt-get update && apt-get install --yes --no-install-recommends chromium fonts-wqy-microhei')
  else run(`npx playwright install --no-shell ${isRoot ? '--with-deps ' : ''}chromium`)
}

if (!isCurrent()) await installPackages()
if (!isCurrent()) fail('npm has not installed all packages. Run "npm ci" to see why.')

if (process.argv.includes('--browser')) {
  // this file needs the packages
  const { chromiumPath } = await import('./chromium.js')
  const isMissing = () => !existsSync(chromiumPath())
  if (isMissing()) installChromium()
  if (isMissing()) fail('The browser tests need Chromium: install it, or name its path in CHROMIUM_PATH.')
}

if (process.argv.includes('--port')) {
  await take(PORT).catch(({ message }) => fail(`${message}. Choose another port with PORT=${PORT + 1}.`))
}
