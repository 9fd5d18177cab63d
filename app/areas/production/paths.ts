/**
 * Holds the production page paths, shared by the menu, page table and test.
 */
export const paths = {
  review: 'pages-produce-audit/produce-audit-list/produce-audit-list',
  productionRoot: 'pages14-production/production_management/production_management',
  marketRoot: 'pages11-market/market_management/market_management',
}
