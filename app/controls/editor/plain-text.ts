/** The words of a rich text, for a line in a list. A parsed document runs no script and loads no picture. */
export const plainText = (html: string) => new DOMParser().parseFromString(html, 'text/html').body.textContent ?? ''
