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

// The layers of src/. A file imports from its own layer and from earlier ones.
const LAYERS = ['core', 'ui', 'studio', 'screens', 'app']
const betweenLayers = LAYERS.slice(0, -1).map((layer, index) => {
  const later = LAYERS.slice(index + 1)
  return {
    target: `./src/${layer}`,
    from: later.map(name => `./src/${name}`),
    message: `${layer}/ cannot import from ${later.map(name => `${name}/`).join(', ')}.`,
  }
})

// Areas cannot import each other. They open each other's pages by route name.
const betweenAreas = foldersOf('src/screens').map(name => ({
  target: `./src/screens/${name}`,
  from: './src/screens',
  except: [`./${name}`],
  message:
    'Areas of screens/ cannot import each other. Open the page by its route name, or move what both need to studio/.',
}))

// The folders of studio/ in order. Each can only import from earlier rows.
const STUDIO_ORDER = [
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
const missing = foldersOf('src/studio').filter(folder => !STUDIO_ORDER.flat().includes(folder))
if (missing.length) throw new Error(`Add studio/${missing[0]} to STUDIO_ORDER in eslint.config.js.`)

const insideStudio = STUDIO_ORDER.flatMap((row, index) =>
  row.map(folder => ({
    target: `./src/studio/${folder}`,
    from: './src/studio',
    except: [folder, ...STUDIO_ORDER.slice(0, index).flat()].map(name => `./${name}`),
    message: `studio/${folder} can only import from earlier rows of STUDIO_ORDER in eslint.config.js. Code that needs both belongs in a later one.`,
  })),
)

const NO_DATE =
  'It uses the phone’s clock and time zone. Use now(), today() and beijingMoment() of core/time.ts.'
// Not supported by iOS 15 or Chrome 88, which web views of other apps still use.
const TOO_NEW = [
  'canParse',
  'cause',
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
      // checked by the compiler
      'no-undef': 'off',
      'import-x/no-cycle': 'error',
      'no-restricted-imports': [
        'error',
        {
          name: 'vue',
          importNames: ['defineAsyncComponent'],
          message: 'Use core/lateComponent.ts, which loads failed code again.',
        },
      ],
      'import-x/no-restricted-paths': [
        'error',
        { zones: [...betweenLayers, ...betweenAreas, ...insideStudio] },
      ],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      // few rules with type information, since they are slow
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/await-thenable': 'error',
      'vue/require-default-prop': 'off',
      'vue/multi-word-component-names': 'off',
    },
  },
  // phones can be in other time zones than the back end, and have a wrong clock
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
          message: 'Not supported by older web views, see src/app/polyfills.ts.',
        })),
      ],
    },
  },
  {
    files: ['build/*.js', 'eslint.config.js'],
    languageOptions: { globals: { process: 'readonly', console: 'readonly' } },
  },
)
