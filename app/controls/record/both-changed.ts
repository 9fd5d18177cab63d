// Marks the rows of a form that two people have changed with what the other one has put there, in the words of the row itself.

function shown(row: Element): string {
  const fields = [...row.querySelectorAll<HTMLInputElement>('input, textarea')]
  if (fields.length) return fields.map(({ value }) => value).join(' ')
  const choice = row.querySelector('[role=switch], .chips')
  if (choice?.matches('[role=switch]')) return choice.ariaChecked === 'true' ? '是' : '否'
  return [...(choice?.querySelectorAll('.on') ?? [row])].map(({ textContent }) => textContent.trim()).join('、')
}

/** The rows in their order, the figures of each goods line, and what is settled on each document. */
const ROWS = '.form-row[data-row] > .content, .goods-line .figures > *, .pay-row > :last-child'
/** A bare field, as in a table of prices, stands in a row of its own. */
const rowOf = (found: Element) => (found.matches('.field') ? (found.closest(ROWS) ?? found.parentElement!) : found)
const rowsOf = (page?: Element) => [...new Set([...(page?.querySelectorAll(`${ROWS}, .field`) ?? [])].map(rowOf))]

/** `change` puts what this person typed in the place of what the colleague did. Tells how many rows are marked. */
export async function markBothChanged(page: Element | undefined, change: () => Promise<void>): Promise<number> {
  const theirs = rowsOf(page).map(shown)
  await change()
  const both = rowsOf(page).filter((row, at) => {
    const differs = theirs[at] !== undefined && theirs[at] !== shown(row)
    if (differs) row.setAttribute('data-theirs', theirs[at] || '空')
    return differs
  })
  both[0]?.scrollIntoView({ block: 'center' })
  return both.length
}
