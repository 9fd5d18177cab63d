// Reads bar codes and QR codes from a picture: with the browser's own reader where it knows all kinds, else with ours.
import type { CodeKind } from '../device'

const FORMATS = {
  barCode: ['ean_13', 'ean_8', 'upc_a', 'upc_e', 'code_128', 'code_39', 'code_93', 'codabar', 'itf'],
  qrCode: ['qr_code'],
  datamatrix: ['data_matrix'],
  pdf417: ['pdf417'],
} as const

interface Reader {
  detect(image: ImageBitmapSource): Promise<{ rawValue: string }[]>
}
type ReaderClass = { new (wish: { formats: string[] }): Reader; getSupportedFormats(): Promise<readonly string[]> }

export async function codeReader(kinds: CodeKind[]): Promise<(image: ImageBitmapSource) => Promise<string>> {
  const formats = kinds.flatMap((kind) => [...FORMATS[kind]])
  const own = (window as { BarcodeDetector?: ReaderClass }).BarcodeDetector
  const known = (await own?.getSupportedFormats().catch(() => undefined)) ?? []
  const Detector = formats.every((format) => known.includes(format)) ? own! : await bundledReader()
  const reader = new Detector({ formats })
  return async (image) => (await reader.detect(image)).find((code) => code.rawValue)?.rawValue ?? ''
}

async function bundledReader() {
  const [{ BarcodeDetector, prepareZXingModule }, { default: address }] = await Promise.all([
    import('barcode-detector/ponyfill'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  // Without this it would be fetched from a foreign host.
  prepareZXingModule({ overrides: { locateFile: () => address } })
  return BarcodeDetector as unknown as ReaderClass
}
