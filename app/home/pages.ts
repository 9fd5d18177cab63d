import type { PageTable } from '@/app/platform/page-stack'

export default {
  'pages/index/new-home': () => import('./WorkbenchHome.vue'),
} satisfies PageTable
