import DOMPurify from 'dompurify'
import { config } from '@/app/shell/config'

/** What the editor reports. */
export interface RichText {
  html: string
  text: string
  isPublic: true
}

const cleaner = DOMPurify()
cleaner.addHook('afterSanitizeAttributes', (element) => {
  // Nothing lies over the page.
  if (element instanceof HTMLElement) element.style.removeProperty('position')
  if (element.tagName !== 'A') return
  element.setAttribute('target', '_blank')
  element.setAttribute('rel', 'noopener noreferrer')
})

/** Rich text from outside without anything that runs or asks for input. */
export const cleanHtml = (html: string) =>
  cleaner.sanitize(html, { USE_PROFILES: { html: true }, FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button'] })

/** Stored pictures are paths on the service; a page that came from elsewhere needs their full address, and back. */
export const withHost = (html: string) => html.replaceAll(' src="/', ` src="${config.base_url}/`)
export const withoutHost = (html: string) => (config.base_url ? html.replaceAll(` src="${config.base_url}/`, ' src="/') : html)
