export const paths = {
  list: 'pages-car/car-list/car-list',
  uses: 'pages-vehicle-management/vehicle-list/vehicle-list',
}
