import type { Plugin } from 'vite'

/**
 * Asks Chromium to compile each module on another thread while it travels, and not function by function while
 * the customer waits. The hint counts only in the first line, so it is added when all else is done. The shell's
 * one script goes without: most of that is never called.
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
