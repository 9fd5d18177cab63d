import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  'pages/index/login/login': () => import('./SignIn.vue'),
  [paths.register]: () => import('./Register.vue'),
  [paths.retrievePassword]: () => import('./RetrievePassword.vue'),
  [paths.personalCentre]: () => import('./PersonalCentre.vue'),
  [paths.accountSwitch]: () => import('./AccountSwitch.vue'),
  [paths.settings]: () => import('./Settings.vue'),
  [paths.agreement]: () => import('./Agreement.vue'),
  [paths.qrCode]: () => import('./QrCode.vue'),
} satisfies PageTable
