import type { PageTable } from '@/app/platform/page-stack'

export default {
  'pages/index/login/login': () => import('./SignIn.vue'),
} satisfies PageTable
