import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const LOADER = fileURLToPath(new URL('../src/core/loadCode.ts', import.meta.url))

/** Replaces Vite's helper for `import()` with `core/loadCode.ts`. */
export const lateCode = (): Plugin => ({
  name: 'late-code',
  enforce: 'pre',
  apply: 'build',
  config: () => ({
    build: {
      modulePreload: {
        // not needed without Vite's helper
        polyfill: false,
        // also list the file itself, which Vite leaves out if it imports no others
        resolveDependencies: (file, files, { hostType }) =>
          hostType === 'js' && !files.length ? [file] : files,
      },
    },
  }),
  load: {
    filter: { id: /^\0vite\/preload-helper\.js$/ },
    handler: () => `
      import { loadCode } from ${JSON.stringify(LOADER)}
      export { loadCode as __vitePreload }
      export const __vitePreloadThunk = (...call) => loadCode(...call).then(use => use?.())
    `,
  },
})
