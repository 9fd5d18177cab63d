// What the editor understands. Stored texts may hold more than it can edit: tables and films stay in them as they are.
import { Image } from '@tiptap/extension-image'
import { TextAlign } from '@tiptap/extension-text-align'
import { TextStyleKit } from '@tiptap/extension-text-style'
import { StarterKit } from '@tiptap/starter-kit'
import { Node } from '@tiptap/vue-3'
import { cleanHtml } from './clean-html'

/**
 * An atom is one closed piece to the editor: it can be moved or deleted, but nobody can type
 * inside it.
 */
const Untouched = Node.create({
  name: 'untouched',
  group: 'block',
  atom: true,
  // The whole source of the element is kept as one attribute, which is not itself written into the
  // output.
  addAttributes: () => ({ html: { default: '', parseHTML: (element) => element.outerHTML, rendered: false } }),
  parseHTML: () => ['table', 'video', 'audio', 'dl'].map((tag) => ({ tag })),
  // The source is cleaned before it enters the page. The element itself is returned without a
  // wrapper; if cleaning leaves no element, the box stands in its place.
  renderHTML({ node }) {
    const box = document.createElement('div')
    box.innerHTML = cleanHtml(node.attrs.html as string)
    return (box.firstElementChild ?? box) as HTMLElement
  },
})

/**
 * Attributes that a node does not declare are lost on parsing, so `style` is added to those of the
 * parent.
 */
const Picture = Image.extend({
  addAttributes() {
    return { ...this.parent?.(), style: { default: null } }
  },
})

export const extensions = [
  StarterKit.configure({ link: { openOnClick: false }, trailingNode: false }),
  TextStyleKit,
  TextAlign.configure({ types: ['heading', 'paragraph'] }),
  Picture.configure({ inline: true, resize: { enabled: true, minWidth: 40, alwaysPreserveAspectRatio: true } }),
  Untouched,
]
