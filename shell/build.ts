import { cp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { build, type InlineConfig, type Plugin } from 'vite'
import { version } from '../package.json'
import { manifest } from './manifest'
import { STAND_IN } from './standIn/address'

// Builds the folder that the native shell carries, `dist-shell`, and beside it `dist-phone`, where a stand-in
// for the phone shows the same pages in a browser.

const at = (path: string) => fileURLToPath(new URL(`../${path}`, import.meta.url))
const SHELL = at('dist-shell')
const PHONE = at('dist-phone')

process.env.VITE_STAND_IN ??= STAND_IN
process.env.VITE_PACKAGE_VERSION ??= version

/**
 * A phone loads all of it from files, where a browser takes no module scripts. So a page gets one classic
 * script with everything that it may need; what stands behind an `import()` in there still waits for its call.
 */
const fromFiles = (root: string, input: string, outDir: string, plugins: Plugin[] = []): InlineConfig => ({
  configFile: at('vite.config.ts'),
  root: at(root),
  envDir: at(''),
  logLevel: 'warn',
  plugins: [...plugins, classicScripts],
  build: {
    outDir,
    emptyOutDir: false,
    assetsDir: '',
    cssCodeSplit: false,
    modulePreload: false,
    reportCompressedSize: false,
    chunkSizeWarningLimit: Infinity,
    rolldownOptions: {
      // no code of the app needs to know its script's address
      checks: { emptyImportMeta: false },
      input: at(`${root}/${input}`),
      output: {
        format: 'iife',
        codeSplitting: false,
        ...(input.endsWith('.ts') && { entryFileNames: '[name].js' }),
      },
    },
  },
})

const classicScripts: Plugin = {
  name: 'classic-scripts',
  transformIndexHtml: {
    order: 'post',
    handler: html => html.replace('type="module" crossorigin', 'defer').replaceAll(' crossorigin', ''),
  },
}

/** In the shell, the app's page begins with what ties it to the shell. */
const startInShell: Plugin = {
  name: 'start-in-shell',
  transformIndexHtml: {
    order: 'pre',
    // code that lies on the phone does not travel: there is nothing to ask for meanwhile
    handler: html =>
      html.replace('/src/app/main.ts', '/shell/app.ts').replace(/<script data-inline.*early.*/, ''),
  },
}

await Promise.all([SHELL, PHONE].map(folder => rm(folder, { recursive: true, force: true })))
await build(fromFiles('', 'index.html', `${SHELL}/app`, [startInShell]))
// it loads Vue, whose development build would stay for the package if Vite had not chosen yet
const { addTabIcons } = await import('./tabIcons')
await addTabIcons(`${SHELL}/app/tabbar`)
for (const input of ['launch.html', 'router.html', 'error.html', 'location.ts', 'leaveGuard.ts'])
  await build(fromFiles('shell', input, SHELL))
await writeFile(`${SHELL}/manifest.json`, JSON.stringify(manifest, null, 2))

await build(fromFiles('shell/standIn', 'index.html', PHONE))
await cp(SHELL, `${PHONE}/shell`, { recursive: true })
// as the shell's runtime does, the stand-in steps into every page before its first script
for (const file of await readdir(`${PHONE}/shell`, { recursive: true })) {
  if (!file.endsWith('.html')) continue
  const html = await readFile(`${PHONE}/shell/${file}`, 'utf8')
  await writeFile(
    `${PHONE}/shell/${file}`,
    html.replace('<head>', '<head><script>parent.enterPage(window)</script>'),
  )
}
