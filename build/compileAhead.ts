import type { Plugin } from 'vite'

/**
 * Adds a hint for Chromium to compile a module completely while it downloads, instead of each function on
 * first use. The hint must be in the first line, so it is added last. Not used for the shell's single script,
 * since most of it never runs.
 */
export const compileAhead = (): Plugin => ({
  name: 'compile-ahead',
  generateBundle: {
    order: 'post',
    handler({ format }, bundle) {
      if (format !== 'es') return
      for (const file of Object.values(bundle))
        if (file.type === 'chunk') file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
})
