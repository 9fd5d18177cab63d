/*
 * Maps the home area's page paths to functions that import their screens, so a screen's module
 * loads only when its function is called. Paths that code refers to by name come from `paths`, and
 * the others stand here as literals.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  'pages/index/new-home': () => import('./workbench/WorkbenchHome.vue'),
  [paths.oldHome]: () => import('./old-home/OldHome.vue'),
  'pages/index/indexPages/technical_management/technical_management': () => import('./TechnicalManagement.vue'),
  'pages-new-ex-main/new-main-func/new-main-func': () => import('./function-tree/FunctionTree.vue'),
  'pages/work-mode/work-mode': () => import('./Shortcuts.vue'),
  'pages-ex-main/main-func': () => import('./ModuleGrid.vue'),
  // It is empty, and no menu leads there.
  'pages-ex-main/main-func-line/main-func-line': screenWith(() => import('@/app/controls/page-frame/PageFrame.vue'), { title: '' }),
  // links.test.ts fails when a path in paths.ts has no entry in a page table.
  [paths.administration]: () => import('./AdministrationHub.vue'),
  'pages/Ai/Ai': () => import('./assistant/AssistantChat.vue'),
} satisfies PageTable
