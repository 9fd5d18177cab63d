// Chinese names are found by the first letters of their sounds, as counters have always typed them: 花生油 is "hsy".

const collator = new Intl.Collator('zh-u-co-pinyin')
/** In the order of sounds, a mark stands before the characters of each letter. */
const MARKS = [...'zyxwvutsrqponmlkjihgfedcba'].map((letter) => ({ letter, mark: `\uFDD0${letter.toUpperCase()}` }))
/** Characters that sound otherwise in the names of goods. */
const letters = new Map(Object.entries({ 长: 'c', 重: 'c', 调: 't', 参: 's', 茄: 'q', 蛤: 'g' }))

function letterOf(character: string): string {
  let letter = letters.get(character)
  if (letter === undefined) {
    const isChinese = /\p{Script=Han}/u.test(character)
    letter = isChinese ? (MARKS.find(({ mark }) => collator.compare(character, mark) >= 0)?.letter ?? '') : character.toLowerCase()
    letters.set(character, letter)
  }
  return letter
}

export function initialsOf(name: string): string {
  let initials = ''
  for (const character of name) initials += letterOf(character)
  return initials
}

/** Two letters or more; anything else is searched for as it stands. */
export const areInitials = (typed: string) => /^[a-z]{2,}$/i.test(typed)
