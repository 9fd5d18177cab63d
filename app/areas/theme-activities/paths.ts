export const paths = {
  list: 'pages-activity-list/theme-activity-Index/theme-activity-Index',
  add: 'pages-activity-list/add-activity/add-activity',
  edit: 'pages-activity-list/edit-activity/edit-activity',
  entries: 'pages-activity-list/registration-list/registration-list',
  addEntry: 'pages-activity-list/add-registrant/add-registrant',
  editEntry: 'pages-activity-list/edit-registrant/edit-registrant',
  categories: 'pages-organize-activities/cate-list/cate-list',
  addCategory: 'pages-organize-activities/add-cate/add-cate',
  editCategory: 'pages-organize-activities/edit-cate/edit-cate',
}
