import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vite'

export default defineConfig({
  resolve: { alias: { '@': fileURLToPath(new URL('.', import.meta.url)).replace(/\/$/, '') } },
  build: { ssr: 'service/main.ts', outDir: 'dist/service', emptyOutDir: true, target: 'node20', reportCompressedSize: false },
})
