// Every area lists its pages in `pages.ts` of its own folder. Screens load when they are opened.
import type { PageTable } from './platform/page-stack'

export default Object.values(import.meta.glob<PageTable>(['./areas/*/pages.ts', './gallery/pages.ts'], { eager: true, import: 'default' }))
