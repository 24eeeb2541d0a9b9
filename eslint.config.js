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

// A file imports from its own folder and from those to the left of it.
const ROOMS = ['core', 'ui', 'studio', 'screens', 'app']
const oneDirection = ROOMS.slice(0, -1).map((room, index) => ({
  target: `./src/${room}`,
  from: ROOMS.slice(index + 1).map(right => `./src/${right}`),
  message: `${room}/ knows nothing of the folders to its right.`,
}))

// An area opens the pages of another one by route name.
const apart = foldersOf('src/screens').map(name => ({
  target: `./src/screens/${name}`,
  from: './src/screens',
  except: [`./${name}`],
  message: 'What two areas show lives in studio/.',
}))

// The folders of studio/, from the ground up. Each imports only from lower floors.
const FLOORS = [
  ['brands', 'charm', 'company', 'faq', 'giftCard', 'invoice', 'survey', 'user'],
  ['city', 'guide', 'member', 'phoneChange', 'photo', 'price', 'welfare'],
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
const homeless = foldersOf('src/studio').filter(folder => !FLOORS.flat().includes(folder))
if (homeless.length) throw new Error(`Give studio/${homeless[0]} its floor in eslint.config.js.`)

const downwards = FLOORS.flatMap((floor, level) =>
  floor.map(folder => ({
    target: `./src/studio/${folder}`,
    from: './src/studio',
    except: [folder, ...FLOORS.slice(0, level).flat()].map(name => `./${name}`),
    message: `studio/${folder} imports only from lower floors: what needs both belongs higher up.`,
  })),
)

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
      // the compiler knows better
      'no-undef': 'off',
      'import-x/no-cycle': 'error',
      'no-restricted-imports': [
        'error',
        {
          name: 'vue',
          importNames: ['defineAsyncComponent'],
          message: 'A failure would last until the app starts anew: use core/lateComponent.ts.',
        },
      ],
      'import-x/no-restricted-paths': ['error', { zones: [...oneDirection, ...apart, ...downwards] }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      // of the rules that need types, only those that find faults: each of them costs time
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/await-thenable': 'error',
      'vue/require-default-prop': 'off',
      'vue/multi-word-component-names': 'off',
    },
  },
  {
    files: ['build/*.js', 'eslint.config.js'],
    languageOptions: { globals: { process: 'readonly', console: 'readonly' } },
  },
)
