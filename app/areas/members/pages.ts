/*
 * Ties each path of the members area to the screen that serves it. Most paths have a component to
 * themselves, loaded by `import()` when the page is first needed. Two components are shared, and
 * there `screenWith` fixes the prop that tells the uses apart.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

/**
 * Serves both the new and the edit path. Only the new one gets `adding`; the other expects the
 * `fid` of a category in its query.
 */
const postCategory = () => import('./posts/PostCategoryForm.vue')
/**
 * Serves credit and delivery applications alike, told apart by `of`. The `as const` there keeps
 * the value a literal type instead of a plain string.
 */
const requests = () => import('./accounts/RequestList.vue')

export default {
  [paths.menu]: () => import('./MembersMenu.vue'),
  [paths.settings]: () => import('./AppSettings.vue'),
  [paths.unbound]: () => import('./accounts/UnboundMembers.vue'),
  [paths.valueCards]: () => import('./accounts/ValueCardList.vue'),
  [paths.creditApplications]: screenWith(requests, { of: 'credit' as const }),
  [paths.deliveryApplications]: screenWith(requests, { of: 'shipping' as const }),
  [paths.shopApplications]: () => import('./shops/ShopApplications.vue'),
  [paths.shopPresets]: () => import('./shops/ShopPreset.vue'),
  [paths.shopTerms]: () => import('./shops/ShopTerms.vue'),
  [paths.orders]: () => import('./shops/MemberOrders.vue'),
  [paths.settlements]: () => import('./settlements/SettlementList.vue'),
  [paths.mySettlements]: () => import('./settlements/MySettlements.vue'),
  [paths.settlementForm]: () => import('./settlements/SettlementForm.vue'),
  [paths.ranks]: () => import('./street/RankList.vue'),
  [paths.rankForm]: () => import('./street/RankForm.vue'),
  [paths.streetCategories]: () => import('./street/StreetCategoryList.vue'),
  [paths.streetCategoryForm]: () => import('./street/StreetCategoryForm.vue'),
  [paths.markets]: () => import('./markets/MarketList.vue'),
  [paths.marketForm]: () => import('./markets/MarketForm.vue'),
  [paths.businessCards]: () => import('./cards/BusinessCardList.vue'),
  [paths.businessCardForm]: () => import('./cards/BusinessCardForm.vue'),
  [paths.posts]: () => import('./posts/PostList.vue'),
  [paths.postCategories]: () => import('./posts/PostCategoryList.vue'),
  [paths.newPostCategory]: screenWith(postCategory, { adding: true }),
  [paths.editPostCategory]: postCategory,
} satisfies PageTable
