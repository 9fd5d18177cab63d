/** The layouts that every kind of document has, with the shape of their paper. */
export const PAPERS = [
  { name: 'A4', width: 60, height: 84 },
  { name: '三联单', width: 88, height: 52 },
  { name: '小票', width: 34, height: 88 },
]

/** A sketch of a layout as a picture's address: a heading over ruled lines. */
export function sketchOf(print_xuhao: number): string {
  const { width, height } = PAPERS[print_xuhao - 1]!
  const lines = Array.from({ length: Math.floor((height - 20) / 8) }, (_, at) => `M5 ${20 + at * 8}H${width - 5}`).join('')
  const paper = `<rect width="${width}" height="${height}" fill="#fff"/><path d="M${width / 3} 10h${width / 3}" stroke="#16202c" stroke-width="3"/><path d="${lines}" stroke="#93a0ad"/>`
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="#dde3ea"/><g transform="translate(${48 - width / 2} ${48 - height / 2})">${paper}</g></svg>`
  return `data:image/svg+xml,${encodeURIComponent(drawing)}`
}
