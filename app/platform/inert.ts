/** What is `inert` takes neither taps nor keys, such as a form while it is being saved. The oldest phones do not know it yet. */
export function knowInert() {
  if ('inert' in HTMLElement.prototype) return
  const leave = () => {
    const field = document.activeElement
    if (field instanceof HTMLElement && field.closest('[inert]')) field.blur()
  }
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, on: boolean) {
      this.toggleAttribute('inert', on)
      leave()
    },
  })
  document.addEventListener('focusin', leave)
}
