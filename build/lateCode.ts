import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const LOADER = fileURLToPath(new URL('../src/core/loadCode.ts', import.meta.url))

/** Lets `core/loadCode.ts` load what stands behind each `import()`, in place of Vite's own helper. */
export const lateCode = (): Plugin => ({
  name: 'late-code',
  enforce: 'pre',
  apply: 'build',
  config: () => ({
    build: {
      modulePreload: {
        // nothing is left that would need it
        polyfill: false,
        // Vite gives no list for a file that imports no other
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
