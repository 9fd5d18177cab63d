/**
 * Holds the addresses of the dealer area under short names, for its page table, function entries
 * and tests. Two constants carry the folders that several addresses share; the others are written
 * out in full.
 */
const DEALERS = 'pages7-business/business_management/dealer_management'
const DISTRIBUTORS = 'pages7-business/business_management/distribution_management'

/**
 * `distributionMenu` and `distribution` both end in `distribution_management` but lie in different
 * folders and open different screens: the menu and the list of distributors.
 */
export const paths = {
  list: `${DEALERS}/dealer_management`,
  add: `${DEALERS}/add_dealer/add_dealer`,
  edit: `${DEALERS}/edit_dealer/edit_dealer`,
  payment: `${DEALERS}/pay_dealer/pay_dealer`,
  funds: `${DEALERS}/fund_dealer/fund_dealer`,
  groups: 'pages7-business/business_management/dealer_group/dealer_group',

  distributionMenu: 'pages2/distribution/distribution_management/distribution_management',
  split: 'pages2/distribution/distribution_setting/distribution_setting',
  addSplit: 'pages2/distribution/add_distribution_setting/add_distribution_setting',
  editSplit: 'pages2/distribution/edit_distribution_setting/edit_distribution_setting',
  goods: 'pages2/distribution/distribution_goods/distribution_goods',
  addGoods: 'pages2/distribution/add_distribution_goods/add_distribution_goods',

  distribution: `${DISTRIBUTORS}/distribution_management`,
  applications: `${DISTRIBUTORS}/examination_passed/examination_passed`,
  distributorGroups: `${DISTRIBUTORS}/group_management/group_management`,
  distributor: `${DISTRIBUTORS}/view_distributors/view_distributors`,
}
