import eslint from '@eslint/js'
import prettier from 'eslint-config-prettier'
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript'
import imports from 'eslint-plugin-import-x'
import vue from 'eslint-plugin-vue'
import { readdirSync } from 'node:fs'
import typescript from 'typescript-eslint'

const foldersOf = path =>
  readdirSync(path, { withFileTypes: true })
    .filter(entry => entry.isDirectory())
    .map(({ name }) => name)

// A file only imports from its own folder and from the folders before it in this list.
const FOLDERS = ['core', 'ui', 'studio', 'screens', 'app']
const folderOrder = FOLDERS.slice(0, -1).map((folder, index) => ({
  target: `./src/${folder}`,
  from: FOLDERS.slice(index + 1).map(later => `./src/${later}`),
  message: `${folder}/ must not import from the folders after it (FOLDERS in eslint.config.js).`,
}))

// An area of screens/ opens the pages of other areas by route name.
const separateAreas = foldersOf('src/screens').map(name => ({
  target: `./src/screens/${name}`,
  from: './src/screens',
  except: [`./${name}`],
  message: 'Move code that two areas need to studio/.',
}))

// The folders of studio/ in levels. Each folder only imports from the levels before it.
const LEVELS = [
  ['brands', 'charm', 'company', 'faq', 'invoice', 'survey', 'user'],
  ['city', 'giftCard', 'guide', 'member', 'phoneChange', 'photo', 'price', 'welfare'],
  ['links'],
  ['community', 'coupon', 'discount', 'olderCatalogue'],
  ['activity', 'agreement', 'medal', 'product', 'store'],
  ['sku'],
  ['reservation'],
  ['cart', 'order', 'package'],
  ['login', 'pay', 'pose'],
  ['home', 'post'],
  ['landing', 'marketing'],
  ['page'],
]
const unlisted = foldersOf('src/studio').filter(folder => !LEVELS.flat().includes(folder))
if (unlisted.length) throw new Error(`Add studio/${unlisted[0]} to LEVELS in eslint.config.js.`)

const levelOrder = LEVELS.flatMap((folders, level) =>
  folders.map(folder => ({
    target: `./src/studio/${folder}`,
    from: './src/studio',
    except: [folder, ...LEVELS.slice(0, level).flat()].map(name => `./${name}`),
    message: `studio/${folder} only imports from the levels before it (LEVELS in eslint.config.js).`,
  })),
)

const NO_DATE =
  'The phone’s clock and time zone can be wrong. Use now(), today() and beijingMoment() of core/time.ts.'
// Missing in iOS 15 and Chrome 87, which the web views of other apps still use.
const TOO_NEW = [
  'canParse',
  'findLastIndex',
  'randomUUID',
  'toReversed',
  'toSorted',
  'toSpliced',
  'withResolvers',
]

export default typescript.config(
  { ignores: ['dist*', 'node_modules', 'test-results'] },
  eslint.configs.recommended,
  typescript.configs.recommended,
  vue.configs['flat/recommended'],
  prettier,
  {
    files: ['**/*.{ts,vue}'],
    languageOptions: {
      parserOptions: { parser: typescript.parser, projectService: true, extraFileExtensions: ['.vue'] },
    },
    plugins: { 'import-x': imports },
    settings: { 'import-x/resolver-next': [createTypeScriptImportResolver()] },
    rules: {
      // the compiler checks this
      'no-undef': 'off',
      'import-x/no-cycle': 'error',
      'no-restricted-imports': [
        'error',
        {
          name: 'vue',
          importNames: ['defineAsyncComponent'],
          message: 'It never retries a failed load. Use core/lateComponent.ts.',
        },
      ],
      'import-x/no-restricted-paths': ['error', { zones: [...folderOrder, ...separateAreas, ...levelOrder] }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      // the only rules that need types, since each of them takes time
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/await-thenable': 'error',
      'vue/require-default-prop': 'off',
      'vue/multi-word-component-names': 'off',
    },
  },
  // the back end uses Beijing time, while the phone can be in another time zone and have a wrong clock
  {
    files: ['src/{ui,studio,screens,app}/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-globals': ['error', { name: 'Date', message: NO_DATE }],
      // the same in templates
      'vue/no-restricted-syntax': ['error', { selector: 'Identifier[name=Date]', message: NO_DATE }],
    },
  },
  {
    files: ['src/**', 'backend/**'],
    ignores: ['src/studio/reservation/days.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          name: 'dayjs',
          message: 'It uses the phone’s time zone. Use core/time.ts and reservation/days.ts.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    rules: {
      'no-restricted-properties': [
        'error',
        ...TOO_NEW.map(property => ({
          property,
          message: 'Missing in older web views, see src/app/polyfills.ts.',
        })),
      ],
    },
  },
  {
    files: ['build/*.js', 'eslint.config.js'],
    languageOptions: { globals: { process: 'readonly', console: 'readonly' } },
  },
)
