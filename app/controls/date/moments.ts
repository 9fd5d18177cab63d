export type Mode = 'date' | 'dateTime'

/** A period holds its days whole, unless somebody turns the wheels of its hours. */
export const EDGES = { start: '00:00:00', end: '23:59:59' }
export type Edge = keyof typeof EDGES

const daysIn = (year: number, month: number) => new Date(Date.UTC(year, month, 0)).getUTCDate()

const UNITS = ['年', '月', '日', '时', '分', '秒']
const two = (number: number) => String(number).padStart(2, '0')

const column = (unit: number, from: number, to: number) =>
  Array.from({ length: Math.max(0, to - from + 1) }, (_, at) => ({ value: two(from + at), text: two(from + at) + UNITS[unit] }))

/** The wheels of a moment. The days belong to the year and month that show. */
export function wheels(mode: Mode, startYear: number, endYear: number, [year, month]: string[]) {
  const days = [column(0, startYear, endYear), column(1, 1, 12), column(2, 1, daysIn(Number(year), Number(month)))]
  return mode === 'date' ? days : [...days, column(3, 0, 23), column(4, 0, 59), column(5, 0, 59)]
}

/** The parts of "2026-12-26 09:42:07"; what is missing or no part of the wheels gives way to the nearest row. */
export function partsOf(text: string, mode: Mode, startYear: number, endYear: number): string[] {
  const read = text.split(/\D+/).map(Number)
  const within = (value: number | undefined, least: number, most: number) => two(Math.min(most, Math.max(least, value || 0)))
  const year = within(read[0], startYear, endYear)
  const month = within(read[1], 1, 12)
  const day = within(read[2], 1, daysIn(Number(year), Number(month)))
  return mode === 'date' ? [year, month, day] : [year, month, day, within(read[3], 0, 23), within(read[4], 0, 59), within(read[5], 0, 59)]
}

export const textOf = ([year, month, day, ...clock]: string[]) => [`${year}-${month}-${day}`, clock.join(':')].join(' ').trim()
