import type { Plugin } from 'vite'

/**
 * Puts the styles of the first screen into index.html. If a separate file failed to load, the app would be
 * unstyled.
 */
export const inlineStyles = (): Plugin => ({
  name: 'inline-styles',
  // after the HTML is created, and before `import()` gets its list of files
  enforce: 'post',
  generateBundle(_options, bundle) {
    const files = Object.values(bundle)
    const start = files.filter(file => file.type === 'chunk').find(({ name }) => name === 'start')
    const assets = files.filter(file => file.type === 'asset')
    const sheet = assets.find(({ fileName }) => start?.viteMetadata?.importedCss.has(fileName))
    if (!sheet) return

    const styles = String(sheet.source).trim()
    if (/url\(["']?\.\//.test(styles))
      this.error('A picture in the styles of the start is too large to be inlined.')

    const link = new RegExp(`<link rel="stylesheet"[^>]*${sheet.fileName}">`)
    for (const page of assets.filter(({ fileName }) => fileName.endsWith('.html')))
      page.source = String(page.source).replace(link, () => `<style>${styles}</style>`)
    start?.viteMetadata?.importedCss.delete(sheet.fileName)
    delete bundle[sheet.fileName]
  },
})
