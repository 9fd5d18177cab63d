// What people type and paste, on its way into a field.
import { isPhone } from '@/contract/phone'
import { FIGURE } from './type-over'

/** A number to call, as people set it apart. Other signs that are as many, such as "1688-1234567", are a code. */
const MOBILE = /^(?:(?:\+|00)86)?[\s-]*(1\d\d)[\s-]?(\d{4})[\s-]?(\d{4})$/
const LANDLINE = /^(0\d{2,3})\s*-\s*(\d{3,4})\s?(\d{4})$/

/**
 * A number as its field takes it. Elsewhere it is written as "¥1,200.00", "１２．５" or "12,5", and one to call as "+86 138 0013 8000",
 * in the phone's contacts with marks that nobody sees. Any other text stays.
 */
export function bareNumber(text: string, isFigure: boolean): string {
  const written = text
    .normalize('NFKC')
    .replace(/\p{Cf}/gu, '')
    .trim()
  const toCall = written.replace(MOBILE, '$1$2$3').replace(LANDLINE, '$1-$2$3')
  if (isPhone(toCall)) return toCall
  const figure = written
    .replace(/\s/g, '')
    .replace(/^([+-]?)¥|元$/g, '$1')
    .replace('。', '.')
    .replace(/^([+-]?\d+),(\d\d?)$/, '$1.$2')
    .replace(/^[+-]?\d{1,3}(,\d{3})+(?=\.|$)/, (whole) => whole.replaceAll(',', ''))
  return isFigure && /^[+-]?[\d.]+$/.test(figure) ? figure : text
}

/** Numbers stand in their fields as bare digits: what is pasted at once, what is typed when the field is left. */
export function takeBareNumbers() {
  /** Nothing where the text stays as it is. */
  function bareIn(field: EventTarget | null, text = '') {
    // A password that is shown stays as it is, too.
    if (!(field instanceof HTMLInputElement) || !field.matches('[type=text], [type=tel], :not([type])') || field.name === 'password') return
    const bare = bareNumber(text, field.matches(FIGURE))
    return bare === text ? undefined : { field, bare }
  }
  const tell = (field: HTMLInputElement) => field.dispatchEvent(new Event('input', { bubbles: true }))

  document.addEventListener('paste', (event) => {
    const pasted = bareIn(event.target, event.clipboardData?.getData('text'))
    if (!pasted) return
    event.preventDefault()
    const { field, bare } = pasted
    field.setRangeText(bare, field.selectionStart!, field.selectionEnd!, 'end')
    tell(field)
  })
  document.addEventListener(
    'blur',
    ({ target }) => {
      const typed = bareIn(target, (target as HTMLInputElement).value)
      if (!typed) return
      typed.field.value = typed.bare
      tell(typed.field)
    },
    true,
  )
}

/** Enter that ends the composing of characters sends nothing yet. In WebKit they are in the field by then, and only the old code tells. */
export function composeInPeace() {
  const isComposing = (event: KeyboardEvent) => event.isComposing || event.keyCode === 229
  document.addEventListener('keydown', (event) => event.key === 'Enter' && isComposing(event) && event.stopPropagation(), true)
}
