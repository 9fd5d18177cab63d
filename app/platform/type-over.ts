/** A figure that is tapped is selected, so that what is typed takes its place. In a text or a phone number people mend a character. */
export function typeOver({ target }: Event) {
  if (target instanceof HTMLInputElement && target.matches('[inputmode=decimal], [inputmode=numeric]:not([type=tel])')) target.select()
}
