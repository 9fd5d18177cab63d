export const paths = {
  menu: 'pages18-location/location-mode/location-mode',
  clockIn: 'pages18-location/add-location/add-location',
}
