import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  'pages/index/login/login': () => import('./SignIn.vue'),
  'pages-register/register/register': () => import('./Register.vue'),
  'pages-register/retrieve-pwd/retrieve-pwd': () => import('./RetrievePassword.vue'),
  [paths.personalCentre]: () => import('./PersonalCentre.vue'),
  'pages13-personal/cutover_acount/cutover_acount': () => import('./AccountSwitch.vue'),
  [paths.settings]: () => import('./Settings.vue'),
  'pages/get-xy/get-xy': () => import('./Agreement.vue'),
  [paths.qrCode]: () => import('./QrCode.vue'),
} satisfies PageTable
