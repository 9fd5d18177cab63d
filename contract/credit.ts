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

/** Terms that name no count, and what they mean. */
const SPOKEN = new Map(
  Object.entries({ 现结: '0', 现付: '0', 货到付款: '0', 周结: '7', 半月结: '15', 月结: '30', 一个半月: '45', 季结: '90' }),
)
const DAYS = new Map(
  Object.entries({ '': 1, 天: 1, 日: 1, 天月结: 1, 周: 7, 星期: 7, 个星期: 7, 月: 30, 个月: 30, 季度: 90, 个季度: 90, 年: 365 }),
)

/** The days of a credit term, such as "30", "月结30天", "三十天内", "2个月" or "月结"; undefined where it says none. */
export function termDays(typed: string): number | undefined {
  const text = written(typed)
  const [, count = '', unit = ''] =
    /^(?:[账帐]期|月结)?([\d半零一二两三四五六七八九十百]+)(\D*?)(?:[以之]?内)?(?:[结付回][清款])?$/.exec(SPOKEN.get(text) ?? text) ?? []
  const days = Math.round((countIn(count) ?? NaN) * (DAYS.get(unit) ?? NaN))
  // Nobody grants ten years.
  return days < 3650 ? days : undefined
}

/** A credit limit in fen, such as "50000" or "5万"; undefined where it says none. */
export function creditLimit(typed: string): number | undefined {
  const [, figure, many] = /^(.+?)(万)?元?$/.exec(written(typed)) ?? []
  return readNumber(figure) === undefined ? undefined : toFen(figure) * (many ? 10_000 : 1)
}
