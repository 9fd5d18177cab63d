/*
 * Ties the addresses of the dealer area to functions that import their screens when called. The
 * entries fall into dealers, distribution of goods, and distributors.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

/**
 * Adding and editing share this form; only the address for adding passes `adding`.
 */
const dealerForm = () => import('./dealers/DealerForm.vue')
/**
 * Shared in the same way by adding and editing a split.
 */
const splitForm = () => import('./distribution/SplitForm.vue')

export default {
  [paths.list]: () => import('./dealers/DealerList.vue'),
  [paths.add]: screenWith(dealerForm, { adding: true }),
  [paths.edit]: dealerForm,
  [paths.payment]: () => import('./dealers/DealerPayment.vue'),
  [paths.funds]: () => import('./dealers/DealerFunds.vue'),
  [paths.groups]: () => import('./dealers/DealerGroups.vue'),

  [paths.distributionMenu]: () => import('./distribution/DistributionMenu.vue'),
  [paths.split]: () => import('./distribution/SplitDetails.vue'),
  [paths.addSplit]: screenWith(splitForm, { adding: true }),
  [paths.editSplit]: splitForm,
  [paths.goods]: () => import('./distribution/DistributionGoodsList.vue'),
  [paths.addGoods]: () => import('./distribution/DistributionGoodsForm.vue'),

  // The four distributor screens work on samples, as the service has no such records.
  [paths.distribution]: () => import('./distributors/DistributorList.vue'),
  [paths.applications]: () => import('./distributors/DistributorApplications.vue'),
  [paths.distributorGroups]: () => import('./distributors/DistributorGroups.vue'),
  [paths.distributor]: () => import('./distributors/DistributorDetails.vue'),
} satisfies PageTable
