import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import { defineConfig } from 'vite'
import { rpxToRem } from './build/rpxToRem.ts'

/** Whatever begins so is the back end's, also while Vite serves the app. */
export const servedByBackend = [
  'gateway-1',
  'gateway-2',
  'business',
  'error-texts',
  'analytics',
  'monitor',
  'pictures',
  'crop',
  'mini-program',
]

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig(({ mode }) => ({
  base: './',
  plugins: [vue(), icons({ compiler: 'vue3' })],
  resolve: { alias: { '@': at('src') } },
  css: { postcss: { plugins: [rpxToRem] } },
  build: {
    target: ['chrome80', 'safari14'],
    // the browser tests have pages of their own, which do not ship
    ...(mode === 'test' && {
      outDir: 'dist-test',
      rolldownOptions: { input: [at('index.html'), at('tests/pages/index.html')] },
    }),
  },
}))
