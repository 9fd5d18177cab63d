export const paths = {
  menu: 'pages18-location/location-mode/location-mode',
  clockIn: 'pages18-location/add-location/add-location',
  records: 'pages18-location/location-list/location-list',
  chooseStaff: 'pages18-location/select-admin/select-admin',
  points: 'pages18-location/clock-set-info/clock-set-info',
  addPoint: 'pages18-location/add-clock-set/add-clock-set',
  editPoint: 'pages18-location/edit-clock-set/edit-clock-set',
}
