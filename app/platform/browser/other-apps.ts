let opening = false

/** Opens the phone's dialler or map. */
export function openOtherApp(address: string) {
  opening = true
  location.href = address
  setTimeout(() => (opening = false), 500)
}

/** The browser announces that the page goes, but it stays behind the other app with all that was typed. */
export const staysBehind = () => opening
