export const paths = {
  list: 'pages7-business/business_management/dealer_management/dealer_management',
  groups: 'pages7-business/business_management/dealer_group/dealer_group',
  distribution: 'pages7-business/business_management/distribution_management/distribution_management',
  distributionMenu: 'pages2/distribution/distribution_management/distribution_management',
}
