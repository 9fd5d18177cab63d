// Credit as people type it, that of customers and suppliers alike: its limit in yuan, and its term in words.
import { readNumber, toFen } from './money'

const written = (typed: string) => typed.normalize('NFKC').replace(/\s/g, '')

/** "30", "三十" or "一百二十"; undefined where it is no number. */
function countIn(text: string): number | undefined {
  if (text === '半') return 0.5
  if (/^\d+$/.test(text)) return Number(text)
  const [all, hundreds = '', tens, ones = ''] = /^(?:(.)百)?(?:零|(.?)十)?(.?)$/.exec(text.replace('两', '二')) ?? []
  const digits = [hundreds, tens === '' ? '一' : (tens ?? ''), ones].map((digit) => (digit ? '零一二三四五六七八九'.indexOf(digit) : 0))
  return all && !digits.includes(-1) ? Number(digits.join('')) : undefined
}

/** Terms that name no count, by the days that they mean. */
const SPOKEN = {
  0: ['现结', '现付', '日结', '货到付款', '款到发货', '先款后货', '现款现货'],
  7: ['周结'],
  15: ['半月结'],
  30: ['月结', '月付'],
  45: ['一个半月'],
  90: ['季结'],
}
const UNITS = {
  1: ['', '天', '日', '天结', '天月结', '天账期'],
  7: ['周', '星期', '个星期'],
  30: ['月', '个月'],
  90: ['季度', '个季度'],
  365: ['年'],
}
const daysOf = (terms: Record<number, string[]>, term: string) => Object.entries(terms).find(([, all]) => all.includes(term))?.[0]

/** The days of a credit term, such as "30", "月结30天", "三十天内", "2个月" or "月结"; undefined where it says none. */
export function termDays(typed: string): number | undefined {
  const text = written(typed)
  const [, count = '', unit = ''] =
    /^(?:[账帐]期|月结)?([\d半零一二两三四五六七八九十百]+)(\D*?)(?:[以之]?内)?(?:[结付回][清款])?$/.exec(daysOf(SPOKEN, text) ?? text) ??
    []
  const days = Math.round((countIn(count) ?? NaN) * Number(daysOf(UNITS, unit)))
  // Nobody grants ten years.
  return days < 3650 ? days : undefined
}

/** A credit limit in fen, such as "50000" or "5万"; undefined where it says none. */
export function creditLimit(typed: string): number | undefined {
  const [, figure, many] = /^(.+?)(万)?元?$/.exec(written(typed)) ?? []
  return readNumber(figure) === undefined ? undefined : toFen(figure) * (many ? 10_000 : 1)
}
