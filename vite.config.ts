import { existsSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { brotliCompressSync, gzipSync } from 'node:zlib'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'

const root = fileURLToPath(new URL('.', import.meta.url))

/** Files are compressed once, here: the service only hands them out. Browsers take the smaller brotli over https, and gzip without it. */
const compressed: Plugin = {
  name: 'compressed',
  apply: 'build',
  writeBundle({ dir = '' }, files) {
    for (const file of Object.values(files)) {
      if (!/\.(js|css|wasm)$/.test(file.fileName)) continue
      const content = file.type === 'chunk' ? file.code : file.source
      writeFileSync(join(dir, `${file.fileName}.gz`), gzipSync(content, { level: 9 }))
      writeFileSync(join(dir, `${file.fileName}.br`), brotliCompressSync(content))
    }
  },
}

/** A phone that has the app open goes on with its own files after an upgrade, so those of the build before stay. */
const formerStays: Plugin = {
  name: 'former-stays',
  apply: 'build',
  generateBundle({ dir = '' }) {
    const [index, assets] = [join(dir, 'index.html'), join(dir, 'assets')]
    if (!existsSync(index) || !existsSync(assets)) return
    const writtenAt = (file: string) => statSync(file).mtimeMs
    const before = writtenAt(index) - 60_000
    for (const file of readdirSync(assets).map((name) => join(assets, name))) if (writtenAt(file) < before) rmSync(file)
  },
}

/** Styles travel inside the file that needs them: no second request, and no page restyled while it waits for its code. */
const stylesInside: Plugin = {
  name: 'styles-inside',
  generateBundle(_, files) {
    const sheets = new Set<string>()
    for (const chunk of Object.values(files)) {
      if (chunk.type !== 'chunk') continue
      for (const name of chunk.viteMetadata!.importedCss) {
        const sheet = files[name]
        if (sheet?.type !== 'asset') continue
        chunk.code = `document.head.appendChild(document.createElement("style")).textContent=${JSON.stringify(String(sheet.source))};${chunk.code}`
        sheets.add(name)
      }
      chunk.viteMetadata!.importedCss.clear()
    }
    for (const name of sheets) delete files[name]
  },
}

/** Code is imported only once it has arrived: our own helper takes the place of the bundler's. */
const fetchedFirst: Plugin = {
  name: 'fetched-first',
  enforce: 'pre',
  resolveId: (id) => (id.endsWith('vite/preload-helper.js') ? join(root, 'app/platform/fetched-first.ts') : undefined),
}

/** With this first line the browser compiles a file while it arrives, on another core, and not bit by bit while the page is drawn. */
const compiledAhead: Plugin = {
  name: 'compiled-ahead',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      for (const file of Object.values(files)) if (file.type === 'chunk') file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
}

/** The app draws its own icons. */
const noIconFont: Plugin = {
  name: 'no-icon-font',
  load: (id) => (id.includes('/vant/es/icon/index.css') ? '' : undefined),
}

const SHARED = /\/app\/(controls|pickers)\/|\/contract\//
/** large, and wanted by few */
const ON_DEMAND = /Wheel|PpAreaPicker|\/editor\//

/**
 * Each further file costs a slow phone as much as some 10 KB of code, so what screens share comes in few. A module goes into the
 * first that takes it. The first two pages come first: the others grow with the areas, and they must not.
 */
const SHARED_FILES = [
  { name: 'ground', test: /\/app\/(main\.ts|start\.ts|controls\/(page-frame\/PageFrame|pop-up\/PopUp)|areas\/sign-in\/SignIn)/ },
  { name: 'workbench', test: /\/app\/areas\/home\/workbench\// },
  { name: 'pages', test: /\/app\/areas\/[^/]+\/(pages|paths)\.ts/ },
  // what nearly every list and form is made of
  { name: 'controls', test: SHARED, minShareCount: 60 },
  { name: 'pickers', test: (id: string) => SHARED.test(id) && !ON_DEMAND.test(id), minShareCount: 3 },
  { name: 'clean-html', test: /\/editor\/(clean-html|CleanHtml)/ },
  { name: 'functions', test: /\/app\/areas\/[^/]+\/functions\.ts/ },
  // one for each area
  { name: (id: string) => /\/app\/areas\/([^/]+)\//.exec(id)?.[1], debugName: 'area', minShareCount: 2 },
]

/** Newer versions of Node have a `localStorage` of their own, which would take the place of the one that the tests' browser gives. */
const noStorageOfNode = ['--no-experimental-webstorage'].filter((flag) => process.allowedNodeEnvironmentFlags.has(flag))

/** where `npm run dev` has the service */
const service = `http://127.0.0.1:${process.env.PORT || 8080}`

export default defineConfig({
  root: 'app',
  plugins: [
    fetchedFirst,
    vue(),
    Components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
    noIconFont,
    stylesInside,
    compiledAhead,
    compressed,
    formerStays,
  ],
  resolve: { alias: { '@': root.replace(/\/$/, '') } },
  // No screen uses Vue's options, nor does any control that we take from Vant.
  define: { __VUE_OPTIONS_API__: false },
  build: {
    outDir: '../dist/app',
    emptyOutDir: false,
    // The oldest phones, as the README names them. What they lack and no build can translate, the compiler refuses (`lib` in tsconfig.json).
    target: ['ios15.4', 'chrome100'],
    reportCompressedSize: false,
    // The ground is there before any other.
    modulePreload: {
      polyfill: false,
      resolveDependencies: (own, files, { hostType }) =>
        hostType === 'html' ? [] : [...new Set([own, ...files])].filter((file) => !/\/(ground|rolldown-runtime)-/.test(file)),
    },
    // The table of pickers asks for each when it is opened, also for the daily ones, which have come with the pickers' file.
    rolldownOptions: {
      checks: { ineffectiveDynamicImport: false, pluginTimings: false },
      output: { codeSplitting: { groups: SHARED_FILES } },
    },
  },
  server: { proxy: Object.fromEntries(['/api', '/users', '/uploads', '/documents', '/static', '/index'].map((path) => [path, service])) },
  test: {
    root,
    environment: 'happy-dom',
    // Frames stay empty. Where happy-dom may not make them at all, it prints a stack trace for each.
    environmentOptions: { happyDOM: { settings: { enableIframePageLoading: true, navigation: { disableChildFrameNavigation: true } } } },
    execArgv: noStorageOfNode,
    globalSetup: 'service/testing/sample-company.ts',
    // The first test of a file also loads the screens, on a busy machine with all others.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // What was compiled for an earlier run is kept.
    experimental: { fsModuleCache: true },
    include: ['{app,service,contract}/**/*.test.ts'],
    server: { deps: { inline: ['vant'] } },
  },
})
