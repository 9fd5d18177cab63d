// Amounts are whole fen. Quantities, prices and discounts keep the digits that were typed; nothing is
// calculated in binary fractions, so 0.1 + 0.2 never reaches a bill.

interface Decimal {
  digits: bigint
  scale: number
}

/** Digits before the point. Nobody means to type more; a sum may have one more, and is then still exact in fen. */
const LONGEST = { typed: 12, sum: 13 }

function decimal(value: unknown, longest = LONGEST.typed): Decimal | undefined {
  let text = typeof value === 'number' && /e/.test(String(value)) ? value.toFixed(12) : String(value ?? '').trim()
  text = text.replace(/^([+-]?\d{1,3})((?:,\d{3})+)(?=\.|$)/, (whole) => whole.replaceAll(',', ''))
  const match = /^([+-]?)(\d*)(?:\.(\d*))?$/.exec(text)
  if (!match || !(match[2] || match[3])) return
  if (typeof value !== 'number' && match[2]!.length > longest) return
  const fraction = match[3] ?? ''
  return { digits: BigInt(`${match[1] === '-' ? '-' : ''}${match[2]}${fraction}`), scale: fraction.length }
}

function rounded({ digits, scale }: Decimal, places: number): number {
  if (scale <= places) return Number(digits * 10n ** BigInt(places - scale))
  const unit = 10n ** BigInt(scale - places)
  const half = digits < 0n ? -unit / 2n : unit / 2n
  return Number((digits + half) / unit)
}

/** A typed number, or undefined where the text holds none. */
export function readNumber(value: unknown): number | undefined {
  const read = decimal(value)
  return read && Number(read.digits) / 10 ** read.scale
}

/** Yuan as typed or received, in whole fen; what cannot be read counts 0. */
export function toFen(yuan: unknown): number {
  const read = decimal(yuan, LONGEST.sum)
  return read ? rounded(read, 2) : 0
}

/** Whether a typed amount is one: of a third decimal, nothing would be left. */
export const isWholeFen = (yuan: unknown) => !/\.\d\d\d*[1-9]/.test(String(yuan))

/** Quantity × price × discount / 100 in fen, rounded once. A part that cannot be read makes the line count 0. */
export function lineAmount(quantity: unknown, price: unknown, discount: unknown = 100): number {
  const parts = [quantity, price, discount].map((part) => decimal(part))
  if (parts.includes(undefined)) return 0
  const product = (parts as Decimal[]).reduce((all, part) => ({ digits: all.digits * part.digits, scale: all.scale + part.scale }))
  return rounded({ digits: product.digits, scale: product.scale + 2 }, 2)
}

/** Fen as a plain figure for requests and fields: 123450 is "1234.50". */
export function yuan(fen: number): string {
  return (Math.round(fen) / 100).toFixed(2)
}

/** A price with two decimals, unless more were typed. */
export const priceText = (price: string) => (/\.\d{3}/.test(price) ? price : yuan(toFen(price)))

/** Any amount in yuan as people read it: "1,234.50"; nothing where there is no number. */
export function moneyText(amount: unknown): string {
  return decimal(amount, LONGEST.sum) ? yuan(toFen(amount)).replace(/\B(?=(\d{3})+\.)/g, ',') : ''
}

/** The same with its sign: "¥1,234.50", "-¥8.00". */
export const money = (amount: unknown): string => moneyText(amount).replace(/\d/, '¥$&')

/** How somebody stands: what they owe, or what they have paid too much. */
export function standingText(arrears: unknown, due = '欠款') {
  const owed = toFen(arrears)
  return { caption: owed < 0 ? '余款' : due, amount: money(yuan(Math.abs(owed))), owed: owed > 0 }
}

/** What is still open of an order, or to be given back because more was returned than was open: "待收 ¥8.00", "待退 ¥2.00". */
export function openText({ arrears_price }: { arrears_price: string }, due: '待收' | '待付' = '待收') {
  const open = toFen(arrears_price)
  return open ? `${open > 0 ? due : '待退'} ${money(yuan(Math.abs(open)))}` : ''
}

/** The price of one, with all its decimals, so that it fits its line's total: "¥1.6667". */
export const unitPrice = (price: unknown): string =>
  /\.\d{3}/.test(plainNumber(price)) ? grouped(plainNumber(price)).replace(/\d/, '¥$&') : money(price)

/** What one costs after its discount, with all decimals. */
export const netPrice = (price: unknown, discount: unknown) => plainNumber(((readNumber(price) ?? 0) * (readNumber(discount) ?? 0)) / 100)

/** Yuan for one, with as many decimals as it needs to fit its line's total in fen: "0.945". */
export function pricePerPiece(amount: number, quantity: number): string {
  const price = amount / quantity / 100
  const fits = [2, 3, 4].find((decimals) => lineAmount(quantity, price.toFixed(decimals)) === amount)
  return price.toFixed(fits ?? 2)
}

/** The digits as they came, with the thousands set apart. */
export const grouped = (value: string | number) => String(value).replace(/^-?\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','))

/** A quantity or price without superfluous zeros: "2.50" is "2.5". */
export function plainNumber(value: unknown): string {
  const number = readNumber(value)
  return number === undefined ? '' : String(Number(number.toFixed(6)))
}

/** Quantities add up without binary dust. */
export function addNumbers(...values: unknown[]): number {
  return Number(values.reduce<number>((sum, value) => sum + (readNumber(value) ?? 0), 0).toFixed(6))
}

/** What lines come to together, each in whole fen. */
export const sumOf = <T>(lines: readonly T[], fen: (line: T) => number) => lines.reduce((sum, line) => sum + fen(line), 0)

/** What a goods line says of its discount: nothing at the full price. */
export const discountText = (rate: unknown) => (Number(rate) === 100 ? '' : `折扣 ${plainNumber(rate)}%`)
