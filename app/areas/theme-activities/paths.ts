export const paths = {
  list: 'pages-activity-list/theme-activity-Index/theme-activity-Index',
}
