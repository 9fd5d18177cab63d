const LOGISTICS = 'pages9-logistics/logistics_management/logistics_management'
const SETTINGS = `${LOGISTICS}/delivery_settings`

export const paths = {
  settings: `${SETTINGS}/delivery_settings`,
  points: `${SETTINGS}/see_delivery_settings/see_delivery_settings`,
  olderAddPoint: `${SETTINGS}/add_delivery_settings/add_delivery_settings`,
  olderEditPoint: `${SETTINGS}/edit_delivery_settings/edit_delivery_settings`,
  pickupPoints: `${LOGISTICS}/pickup_point_management/pickup_point_management`,
  drivers: `${SETTINGS}/see_delivery_settings_4/see_delivery_settings_4`,
  driverForm: `${SETTINGS}/edit_delivery_settings_4/edit_delivery_settings_4`,
  olderAddDriver: `${SETTINGS}/add_delivery_settings_4/add_delivery_settings_4`,
  shipments: `${LOGISTICS}/invoice_number/invoice_number`,
  sameCity: `${LOGISTICS}/intra_city_order/intra_city_order`,
  waybills: `${LOGISTICS}/express_number/express_number`,
}
