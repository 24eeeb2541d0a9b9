import { loadEnv, type Plugin } from 'vite'

/** Adds the messenger platform's stylesheet to index.html, if it is configured. */
export const messengerStyles = (): Plugin => {
  let href = ''
  return {
    name: 'messenger-styles',
    configResolved({ mode, envDir }) {
      href = loadEnv(mode, envDir, 'VITE_').VITE_MESSENGER_STYLES ?? ''
    },
    transformIndexHtml: () =>
      href ? [{ tag: 'link', attrs: { rel: 'stylesheet', href }, injectTo: 'head-prepend' }] : [],
  }
}
