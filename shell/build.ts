import { cp, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { build, type InlineConfig, loadEnv, type Plugin } from 'vite'
import { version } from '../package.json'
import { envDirOf } from '../vite.config'
import { STAND_IN } from './standIn/address'

// Builds `dist-shell`, the folder for the native shell, and `dist-phone`, which shows the same pages in a
// browser with a stand-in for the phone. `tsx shell/build.ts stand-in` builds both for the browser tests.

const mode = process.argv[2] ?? 'production'
const dist = mode === 'production' ? 'dist' : `dist-${mode}`
const at = (path: string) => fileURLToPath(new URL(`../${path}`, import.meta.url))
const SHELL = at(`${dist}-shell`)
const PHONE = at(`${dist}-phone`)
/** Replaces the old folder at the end, so that a build that fails leaves it as it is. */
const NEW_SHELL = `${SHELL}-new`

Object.assign(process.env, loadEnv(mode, envDirOf(mode), ['VITE_', 'SHELL_']))

/**
 * On the phone, pages are files, and browsers load no module scripts from files. So each page gets one
 * classic script with all its code. Modules behind an `import()` still run only on demand.
 */
const configOf = (root: string, input: string, outDir: string, plugins: Plugin[] = []): InlineConfig => ({
  configFile: at('vite.config.ts'),
  root: at(root),
  mode,
  logLevel: 'warn',
  define: {
    'import.meta.env.VITE_STAND_IN': JSON.stringify(process.env.VITE_STAND_IN || STAND_IN),
    'import.meta.env.VITE_PACKAGE_VERSION': JSON.stringify(process.env.VITE_PACKAGE_VERSION || version),
  },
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
      // the app does not use its script's address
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

/** In the shell, the app starts with `shell/app.ts`. */
const shellEntry: Plugin = {
  name: 'shell-entry',
  transformIndexHtml: {
    order: 'pre',
    // remove the early requests: they use the time in which the code loads, and local files load at once
    handler: html =>
      html.replace('/src/app/main.ts', '/shell/app.ts').replace(/<script data-inline.*earlyRequests.*/, ''),
  },
}

const remove = (folder: string) => rm(folder, { recursive: true, force: true })

await remove(NEW_SHELL)
await build(configOf('', 'index.html', `${NEW_SHELL}/app`, [shellEntry]))
// imported here, after Vite has set the mode; otherwise it would load Vue's development build
const { addTabIcons } = await import('./tabIcons')
await addTabIcons(`${NEW_SHELL}/app/tabbar`)
for (const input of ['launch.html', 'router.html', 'error.html', 'location.ts', 'leaveGuard.ts'])
  await build(configOf('shell', input, NEW_SHELL))
const { manifest } = await import('./manifest')
await writeFile(`${NEW_SHELL}/manifest.json`, JSON.stringify(manifest, null, 2))
await remove(SHELL)
await rename(NEW_SHELL, SHELL)

await remove(PHONE)
await build(configOf('shell/standIn', 'index.html', PHONE))
await cp(SHELL, `${PHONE}/shell`, { recursive: true })
// the stand-in runs before the first script of each page, like the real shell
for (const file of await readdir(`${PHONE}/shell`, { recursive: true })) {
  if (!file.endsWith('.html')) continue
  const html = await readFile(`${PHONE}/shell/${file}`, 'utf8')
  await writeFile(
    `${PHONE}/shell/${file}`,
    html.replace('<head>', '<head><script>parent.enterPage(window)</script>'),
  )
}
