import { paths } from './paths'

export default [
  paths.menu,
  paths.settlements,
  paths.mySettlements,
  paths.ranks,
  paths.streetCategories,
  paths.markets,
  paths.unbound,
  paths.shopApplications,
  paths.shopPresets,
  paths.posts,
  paths.postCategories,
  paths.businessCards,
  paths.valueCards,
  paths.creditApplications,
  paths.deliveryApplications,
  paths.messages,
  paths.settings,
  paths.orders,
]
