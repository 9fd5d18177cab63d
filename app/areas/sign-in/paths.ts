export const paths = {
  register: 'pages-register/register/register',
  retrievePassword: 'pages-register/retrieve-pwd/retrieve-pwd',
  accountSwitch: 'pages13-personal/cutover_acount/cutover_acount',
  agreement: 'pages/get-xy/get-xy',
  personalCentre: 'pages13-personal/personal_center/personal_center',
  settings: 'pages-sys-config/setting-index',
  qrCode: 'pages/index/qr_code/qr_code',
}
