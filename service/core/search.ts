// How typed text finds a record: each word on its own, in any of the columns that a search covers, whatever its case. What is
// called exactly so stands first, then what begins so.

/** A condition or an order with its values. */
export type Sql = [sql: string, ...values: (string | number | null)[]]

/** Nobody types more words than these to find something. */
const MOST_WORDS = 8

/** Many write a name and the number to call, or that of an order, without a space: "永兴超市13800138000". */
const BETWEEN_WORDS = /\s+|(?<=\p{Script=Han})(?=[A-Za-z]{0,2}\d{7})/u

export const wordsOf = (text: string) => [...new Set(text.split(BETWEEN_WORDS).filter(Boolean))].slice(0, MOST_WORDS)

// LIKE takes half the time of comparing in small letters.
const like = (column: string) => `${column} LIKE ? ESCAPE '\\'`
/** Chinese keyboards have two widths of these signs: "永兴(城东)" finds "永兴（城东）". */
const literal = (word: string) => word.replace(/[\\%_]/g, '\\$&').replace(/[(),:*（），：＊]/g, '_')

/**
 * "PPR25" and "香菇5kg" are two words that somebody has typed in one go. "138-0013-8000" may be a number to call, which is stored without
 * its hyphens, or a code, which has them.
 */
const TYPED_TOGETHER = /(?<=[a-z]{2})(?=\d)|(?<=\p{Script=Han})(?=[a-z\d])|(?<=^1\d\d(?:-\d{4})?)-(?=\d{4}(?:-\d{4})?$)/iu

/**
 * The condition that one of the columns holds a word. Those that were typed together mean one name: the 1 of "永兴超市1" is not looked for
 * in the number of an order.
 */
export function held(word: string, ...columns: string[]): Sql {
  const parts = word.split(TYPED_TOGETHER)
  const ways = columns.map((column) => parts.map(() => like(column)).join(' AND '))
  return [`(${ways.join(' OR ')})`, ...columns.flatMap(() => parts.map((part) => `%${literal(part)}%`))]
}

/** Columns that are one name, such as goods and their specification. */
export const together = (...columns: string[]) => columns.map((column) => `coalesce(${column}, '')`).join(` || ' ' || `)

/** A condition for each word of the text; all of them must hold. */
export const wordsHeld = (text: string, ...columns: string[]) => wordsOf(text).map((word) => held(word, ...columns))

const alike = (text: string) => text.normalize('NFKC').toLowerCase()

/** The same for the few texts that are at hand. */
export const areHeld = (typed: string, ...texts: string[]) => wordsOf(alike(typed)).every((word) => alike(texts.join(' ')).includes(word))

/** The order, behind what the text or its words name in one of the columns, and what begins so. */
export function nearest([text, ...columns]: [text: string, ...columns: string[]], order: string): Sql {
  const named = [...new Set([text.trim(), ...wordsOf(text)])].filter(Boolean).map(literal)
  if (!named.length) return [order]
  const anyColumn = columns.map(like).join(' OR ')
  const distance = `CASE WHEN ${anyColumn} THEN 0 WHEN ${anyColumn} THEN 1 ELSE 2 END`
  const values = named.flatMap((word) => [...columns.map(() => word), ...columns.map(() => `${word}%`)])
  return [`${named.map(() => distance).join(' + ')}, ${order}`, ...values]
}
