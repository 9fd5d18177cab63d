import type { PageTable } from '@/app/platform/page-stack'

export default {
  'pages/index/login/login': () => import('./SignIn.vue'),
  'pages-register/register/register': () => import('./Register.vue'),
  'pages-register/retrieve-pwd/retrieve-pwd': () => import('./RetrievePassword.vue'),
  'pages13-personal/personal_center/personal_center': () => import('./PersonalCentre.vue'),
  'pages13-personal/cutover_acount/cutover_acount': () => import('./AccountSwitch.vue'),
  'pages-sys-config/setting-index': () => import('./Settings.vue'),
  'pages/get-xy/get-xy': () => import('./Agreement.vue'),
  'pages/index/qr_code/qr_code': () => import('./QrCode.vue'),
} satisfies PageTable
