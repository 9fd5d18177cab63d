/** A scrolled element has come so close to its end that it is time for more rows. */
export function nearEnd({ target }: Event, points = 100): boolean {
  const { scrollTop, clientHeight, scrollHeight } = target as HTMLElement
  return scrollHeight - scrollTop - clientHeight < points
}
