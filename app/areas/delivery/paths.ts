export const paths = {
  settings: 'pages9-logistics/logistics_management/logistics_management/delivery_settings/delivery_settings',
  pickupPoints: 'pages9-logistics/logistics_management/logistics_management/pickup_point_management/pickup_point_management',
  shipments: 'pages9-logistics/logistics_management/logistics_management/invoice_number/invoice_number',
  sameCity: 'pages9-logistics/logistics_management/logistics_management/intra_city_order/intra_city_order',
  waybills: 'pages9-logistics/logistics_management/logistics_management/express_number/express_number',
}
