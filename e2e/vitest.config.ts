/*
 * Has vitest run the `*.walk.ts` files here, with `build.mjs` first and `@` for the folder above.
 */
import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

export default defineConfig({
  root: fileURLToPath(new URL('.', import.meta.url)),
  resolve: { alias: { '@': fileURLToPath(new URL('..', import.meta.url)).replace(/\/$/, '') } },
  test: { include: ['*.walk.ts'], globalSetup: 'build.mjs', testTimeout: 60_000, hookTimeout: 60_000 },
})
