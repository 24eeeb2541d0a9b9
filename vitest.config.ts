import { defineConfig } from 'vitest/config'

export default defineConfig({
  resolve: { alias: { '@': new URL('src', import.meta.url).pathname } },
  test: {
    include: ['{src,backend,build,shell}/**/*.test.ts'],
    environment: 'happy-dom',
    // for a busy machine
    testTimeout: 60_000,
  },
})
