import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'

const root = fileURLToPath(new URL('.', import.meta.url))

/** Files are compressed once, here: the service only hands them out. */
const compressed: Plugin = {
  name: 'compressed',
  apply: 'build',
  writeBundle({ dir = '' }, files) {
    for (const file of Object.values(files)) {
      if (!/\.(js|css|wasm)$/.test(file.fileName)) continue
      writeFileSync(join(dir, `${file.fileName}.gz`), gzipSync(file.type === 'chunk' ? file.code : file.source))
    }
  },
}

/** The app draws its own icons. */
const noIconFont: Plugin = {
  name: 'no-icon-font',
  load: (id) => (id.includes('/vant/es/icon/index.css') ? '' : undefined),
}

/** where `npm run dev` has the service */
const service = `http://127.0.0.1:${process.env.PORT || 8080}`

export default defineConfig({
  root: 'app',
  plugins: [vue(), Components({ dirs: [], dts: false, resolvers: [VantResolver()] }), noIconFont, compressed],
  resolve: { alias: { '@': root.replace(/\/$/, '') } },
  build: {
    outDir: '../dist/app',
    emptyOutDir: true,
    target: 'es2022',
    reportCompressedSize: false,
    // A phone asks for few files at a time, so what every screen stands on comes in one, and what many lists and forms share
    // in another. The first two pages take what they use before that one is filled: it grows with the areas, and they must not.
    // `main.ts` cannot be part of them, as it waits for the first screen.
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            {
              name: 'ground',
              test: /\/app\/(start\.ts|controls\/(page-frame\/PageFrame|pop-up\/PopUp)|areas\/sign-in\/SignIn)/,
              priority: 3,
            },
            { name: 'workbench', test: /\/app\/areas\/home\/workbench\//, priority: 2 },
            { name: 'pages', test: /\/app\/areas\/[^/]+\/(pages|paths)\.ts/, priority: 1 },
            { name: 'controls', test: /\/app\/(controls|pickers)\/|\/contract\//, minShareCount: 5 },
          ],
        },
      },
    },
  },
  server: { proxy: Object.fromEntries(['/api', '/users', '/uploads', '/documents', '/static', '/index'].map((path) => [path, service])) },
  test: {
    root,
    environment: 'happy-dom',
    globalSetup: 'service/testing/sample-company.ts',
    // The first test of a file also loads the screens, on a busy machine with all others.
    testTimeout: 60_000,
    include: ['{app,service,contract}/**/*.test.ts'],
    server: { deps: { inline: ['vant'] } },
  },
})
