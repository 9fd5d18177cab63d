import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  'pages/index/login/login': () => import('./SignIn.vue'),
  [paths.register]: () => import('./Register.vue'),
  [paths.retrievePassword]: () => import('./RetrievePassword.vue'),
  [paths.personalCentre]: () => import('./PersonalCentre.vue'),
  [paths.accountSwitch]: () => import('./AccountSwitch.vue'),
  [paths.settings]: () => import('./Settings.vue'),
  // It is empty, and no menu leads there.
  'pages-sys-config/home-dash-setting/index': screenWith(() => import('@/app/controls/page-frame/PageFrame.vue'), { title: '' }),
  [paths.agreement]: () => import('./Agreement.vue'),
  [paths.qrCode]: () => import('./QrCode.vue'),
} satisfies PageTable
