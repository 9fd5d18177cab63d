/** One that may be below 0 names the keyboard of texts: `signed` in `TextRow`. */
export const FIGURE = '[inputmode=decimal], :is([inputmode=numeric], [inputmode=text]):not([type=tel])'

const TYPED_OVER = `${FIGURE}, [enterkeyhint=search]`

/**
 * A figure or a search that is tapped is selected, so that what is typed takes its place. In another text or a phone number people
 * mend a character, and with a second tap here too.
 */
export function typeOver() {
  let opened: HTMLInputElement | undefined
  let tapped: HTMLInputElement | undefined
  document.addEventListener('focusin', ({ target }) => {
    opened = target instanceof HTMLInputElement && target.matches(TYPED_OVER) ? target : undefined
    opened?.select()
  })
  // A tap ends with the caret where the finger was: always on iPhones, elsewhere in a field that was open already.
  document.addEventListener(
    'click',
    ({ target }) => {
      if (target !== opened) return
      tapped = opened
      opened = undefined
      setTimeout(selectTapped)
    },
    true,
  )
  // On a slow phone the first digit comes before that, and the second would take its place: "30" would be 0.
  document.addEventListener('keydown', selectTapped, true)

  function selectTapped() {
    tapped?.select()
    tapped = undefined
  }
}
