/**
 * Names the home pages that are referred to by constant; pages.ts gives each its screen.
 */
export const paths = {
  oldHome: 'pages/index/index',
  administration: 'pages3-administration/administration/administration',
}
