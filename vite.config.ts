import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import { defineConfig, normalizePath } from 'vite'
import { chunkGroups } from './build/chunks.ts'
import { compileAhead } from './build/compileAhead.ts'
import { forgetSettings } from './build/forgetSettings.ts'
import { inlineScript } from './build/inlineScript.ts'
import { inlineStyles } from './build/inlineStyles.ts'
import { lateCode } from './build/lateCode.ts'
import { lightStart } from './build/lightStart.ts'
import { messengerStyles } from './build/messengerStyles.ts'
import { missingSettings } from './build/missingSettings.ts'
import { olderWebViews } from './build/olderWebViews.ts'
import { pageCode } from './build/pageCode.ts'
import { rpxToRem } from './build/rpxToRem.ts'
import { securityPolicy } from './build/securityPolicy.ts'
import { stateShape } from './build/stateShape.ts'

/** Paths of the back end. Vite's development server forwards them. */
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

const at = (path: string) => normalizePath(fileURLToPath(new URL(path, import.meta.url)))

/** Where settings are read from. The builds for the browser tests have none, also not those of the environment. */
export function envDirOf(mode: string) {
  if (!['test', 'stand-in'].includes(mode)) return at('.')
  forgetSettings()
  return false
}

export default defineConfig(({ mode }) => ({
  base: './',
  envDir: envDirOf(mode),
  plugins: [
    // with a comment in its template, a component would have two root nodes and ignore the parent's class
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
    securityPolicy(),
  ],
  define: {
    // neither we nor Vant use the Options API
    __VUE_OPTIONS_API__: false,
    'import.meta.env.VITE_STATE_SHAPE': stateShape(),
  },
  resolve: { alias: { '@': at('src') } },
  css: { postcss: { plugins: [rpxToRem, olderWebViews] } },
  build: {
    // for Chrome 88, the build would replace each `?.`, which that version already supports
    target: ['chrome91', 'safari15'],
    cssTarget: ['chrome88', 'safari15'],
    outDir: mode === 'production' ? 'dist' : `dist-${mode}`,
    rolldownOptions: {
      // the pages of the gallery and the browser tests are not part of the app
      ...(mode === 'test' && {
        input: ['', 'gallery/', 'tests/pages/'].map(folder => at(`${folder}index.html`)),
      }),
      preserveEntrySignatures: false,
      output: { codeSplitting: { groups: chunkGroups(at('index.html')) } },
    },
  },
}))
