import type { PageTable } from '@/app/platform/page-stack'

// For those who build the app; the app that users get has none.
export default (import.meta.env.MODE === 'production' ? {} : { gallery: () => import('./ControlGallery.vue') }) satisfies PageTable
