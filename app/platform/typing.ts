// What people type and paste, on its way into a field.
import { isPhone } from '@/contract/phone'
import { FIGURE } from './type-over'

/** As it was meant: contacts on the phone hold marks that nobody sees, and characters are composed wider than digits. */
const written = (text: string) =>
  text
    .normalize('NFKC')
    .replace(/\p{Cf}/gu, '')
    .trim()

/** A figure as its field takes it. Elsewhere it is written as "¥1,200.00", "１２．５" or "12,5". Any other text stays. */
export function bareFigure(text: string): string {
  const figure = written(text)
    .replace(/\s/g, '')
    .replace(/^([+-]?)¥|元$/g, '$1')
    .replace('。', '.')
    .replace(/^([+-]?\d+),(\d\d?)$/, '$1.$2')
    .replace(/^[+-]?\d{1,3}(,\d{3})+(?=\.|$)/, (whole) => whole.replaceAll(',', ''))
  return /^[+-]?[\d.]+$/.test(figure) ? figure : text
}

const MOBILE = /^(?:(?:\+|00)86)?[\s-]*(1\d\d)[\s-]?(\d{4})[\s-]?(\d{4})$/
const LANDLINE = /^(0\d{2,3})\s*-\s*(\d{3,4})\s?(\d{4})$/

/** The same for a number to call, such as "+86 138 0013 8000". */
export function barePhone(text: string): string {
  const toCall = written(text).replace(MOBILE, '$1$2$3').replace(LANDLINE, '$1-$2$3')
  return isPhone(toCall) ? toCall : text
}

const PHONE = '[type=tel], [inputmode=tel], [autocomplete=username]'
/** People are looked for by their number too. One with hyphens alone may be the code of goods or of a contract, and stays as it is there. */
const looksForPhone = (field: HTMLInputElement, text: string) => field.matches('[enterkeyhint=search]') && !/^[\d-]*$/.test(text)

/** Numbers stand in their fields as bare digits: what is pasted at once, what is typed when the field is left. */
export function takeBareNumbers() {
  /** Nothing where the text stays as it is. */
  function bareIn(field: EventTarget | null, text = '') {
    // A password that is shown stays as it is, too.
    if (!(field instanceof HTMLInputElement) || !field.matches('[type=text], [type=tel], :not([type])') || field.name === 'password') return
    const isPhone = field.matches(PHONE) || looksForPhone(field, text)
    const bare = field.matches(FIGURE) ? bareFigure(text) : isPhone ? barePhone(text) : text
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
