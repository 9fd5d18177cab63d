export const paths = {
  list: 'pages-car/car-list/car-list',
  add: 'pages-car/add-car/add-car',
  edit: 'pages-car/edit-car/edit-car',
  uses: 'pages-vehicle-management/vehicle-list/vehicle-list',
}
