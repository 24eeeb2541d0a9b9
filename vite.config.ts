import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import { defineConfig } from 'vite'
import { chunkGroups } from './build/chunks.ts'
import { compileAhead } from './build/compileAhead.ts'
import { inlineScript } from './build/inlineScript.ts'
import { inlineStyles } from './build/inlineStyles.ts'
import { lateCode } from './build/lateCode.ts'
import { lightStart } from './build/lightStart.ts'
import { messengerStyles } from './build/messengerStyles.ts'
import { missingSettings } from './build/missingSettings.ts'
import { olderWebViews } from './build/olderWebViews.ts'
import { pageCode } from './build/pageCode.ts'
import { rpxToRem } from './build/rpxToRem.ts'
import { stateShape } from './build/stateShape.ts'

/** Whatever begins so is the back end's, also while Vite serves the app. */
export const servedByBackend = [
  'gateway-1',
  'gateway-2',
  'business',
  'captcha.js',
  'error-texts',
  'analytics',
  'monitor',
  'pictures',
  'upload',
  'crop',
  'map/',
  'mini-program',
  'cashier',
  'studio-site',
  'common-site',
  'partner/',
  'zeva-h5-old',
  'crm-v2',
  'crm-birthday',
  'official',
  'evaluate/',
  'tindra/',
  'stand-in/',
  'back-office/',
]

process.env.VITE_STATE_SHAPE ??= String(stateShape())

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig(({ mode }) => ({
  base: './',
  plugins: [
    // a comment beside a component's only element would keep the caller's class from it
    vue({ template: { compilerOptions: { comments: false } } }),
    icons({ compiler: 'vue3' }),
    inlineScript(),
    inlineStyles(),
    lateCode(),
    lightStart(at('index.html')),
    pageCode(at('src/app/pages.ts')),
    compileAhead(),
    messengerStyles(),
    missingSettings(),
  ],
  // neither we nor Vant write components with the Options API
  define: { __VUE_OPTIONS_API__: false },
  resolve: { alias: { '@': at('src') } },
  css: { postcss: { plugins: [rpxToRem, olderWebViews] } },
  build: {
    // Chrome 87 reads all that is written for 91; for its own number, each `?.` would grow to a line
    target: ['chrome91', 'safari15'],
    cssTarget: ['chrome87', 'safari15'],
    outDir: mode === 'test' ? 'dist-test' : 'dist',
    rolldownOptions: {
      // the gallery of the UI kit and the browser tests have pages of their own, which do not ship
      ...(mode === 'test' && {
        input: ['', 'gallery/', 'tests/pages/'].map(folder => at(`${folder}index.html`)),
      }),
      preserveEntrySignatures: false,
      output: { codeSplitting: { groups: chunkGroups(at('index.html')) } },
    },
  },
}))
