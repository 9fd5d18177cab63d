export const paths = {
  personalCentre: 'pages13-personal/personal_center/personal_center',
  settings: 'pages-sys-config/setting-index',
  qrCode: 'pages/index/qr_code/qr_code',
}
