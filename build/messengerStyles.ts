import { loadEnv, type Plugin } from 'vite'

/** Links the messenger platform's basic styles in the root page, where a deployment names them. */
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
