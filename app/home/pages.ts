import type { PageTable } from '@/app/platform/page-stack'

export default {
  'pages/index/new-home': () => import('./WorkbenchHome.vue'),
  'pages-new-ex-main/new-main-func/new-main-func': () => import('./FunctionTree.vue'),
  'pages/work-mode/work-mode': () => import('./Shortcuts.vue'),
  'pages-ex-main/main-func': () => import('./ModuleGrid.vue'),
  'pages3-administration/administration/administration': () => import('./AdministrationHub.vue'),
} satisfies PageTable
