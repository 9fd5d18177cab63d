/*
 * Checks that paths, page tables and links across the areas agree: a path needs a page, a page has
 * one owner, and a page can be reached from the app's code. The tables are loaded through globs,
 * so a new area joins in by having files of the same names. Links are found by reading the source
 * as text, which makes the way code writes its imports and path references part of the rules.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { TABS } from '@/app/platform/page-stack'
import { SIGN_IN_PAGE } from '@/app/shell/request'
import type { AreaFunctions, FunctionNode } from '@/app/shell/function-tree'

const all = <T>(files: Record<string, T>) => Object.values(files)
/**
 * The tables load at once, but their screens do not, as the import functions are never called. The
 * order of this list matters to the last test.
 */
const built = all(import.meta.glob<object>('./*/pages.ts', { eager: true, import: 'default' })).flatMap(Object.keys)
/**
 * Kept by file name, unlike the other two, because `linkedPages` looks up an area's table by its
 * key.
 */
const paths = import.meta.glob<Record<string, string>>('./*/paths.ts', { eager: true, import: 'paths' })
const functions = all(import.meta.glob<AreaFunctions>('./*/functions.ts', { eager: true, import: 'default' })).flatMap(Object.values)

/**
 * A node with a path gives that path and its children are not searched; one with neither path nor
 * children gives nothing.
 */
const links = (nodes: FunctionNode[] = []): string[] => nodes.flatMap(({ path, children }) => path ?? links(children))
/**
 * Drops a leading slash and the query: "/pages/a/b?id=3" becomes "pages/a/b".
 */
const pageOf = (link: string) => link.replace(/^\/|\?.*/g, '')

test('every path of an area and every node of the function tree is a page', () => {
  const pages = [...all(paths).flatMap(Object.values<string>), ...links(functions.flat())].map(pageOf)
  // Comparing the leftovers with an empty list makes a failure name the paths that lack a page.
  expect(pages.filter((page) => !built.includes(page))).toEqual([])
})

test('no page is claimed twice', () => {
  // Keeps second and later occurrences. These come from different tables, since a key repeated
  // within one object collapses into one.
  expect(built.filter((page, at) => built.indexOf(page) !== at)).toEqual([])
})

/** Placeholders, older twins and settings that open by their address alone. A new page does not belong here: give it a way in. */
const BY_ADDRESS = [
  'pages7-business/customer_management2/customer_management2',
  'pages7-business/business_management/customer_management/edit_customer_2/edit_customer_2',
  'pages9-logistics/logistics_management/logistics_management/delivery_settings/add_delivery_settings/add_delivery_settings',
  'pages9-logistics/logistics_management/logistics_management/delivery_settings/edit_delivery_settings/edit_delivery_settings',
  'pages9-logistics/logistics_management/logistics_management/delivery_settings/add_delivery_settings_4/add_delivery_settings_4',
  'pages9-logistics/logistics_management/logistics_management/express_number/express_number',
  'pages18-location/select-admin/select-admin',
  'pages8-financial/financial_Management/fund_management/fund_management',
  'pages8-financial/financial_Management/fund_management/ZFB/ZFB',
  'pages9-logistics/logistics_management/merchandise_management/points_management/points_management',
  'pages9-logistics/logistics_management/merchandise_management/send_goods/send_goods',
  'pages9-logistics/logistics_management/merchandise_management/recycle_bin/recycle_bin',
  'pages/index/indexPages/technical_management/technical_management',
  'pages-ex-main/main-func-line/main-func-line',
  'pages-hotel/hotel-desc/hotel-desc',
  'pages7-business/business_management/event_management/red_envelope_management/creat_red_envelope/sent_red_envelope/sent_red_envelope',
  'pages7-business/business_management/event_management/red_envelope_management/add_red_envelope/designated_product/designated_product',
  'pages9-logistics/logistics_management/logistics_management/delivery_settings/add_delivery_settings_5/add_delivery_settings_5',
  'pages7-business/business_management/after_sales_management/evaluation/evaluation',
  'pages7-business/business_management/after_sales_management/complaint/complaint',
  'pages7-business/single_purchase_payment/single_purchase_payment',
  'pages14-production/production_management/production_management',
  'pages11-market/market_management/market_management',
  'pages7-business/business_management/payment/purchase_details/purchase_details',
  'pages17-years-report/last_years_report/last_years_report',
  'pages17-years-report/customer-month-otal/customer-month-otal',
  'pages7-business/business_management/order_consolidation/order_consolidation',
  'pages7-business/business_management/order_export/order_export',
  'pages8-financial/back_billing_review/back_billing_review',
  'pages7-business/business_management/beginning_sale_management/new-beginning-sale-add-edit/new-beginning-sale-add-edit',
  'pages-sys-config/home-dash-setting/index',
  'pages5-authority/authority_management/rule/add_rule_2/add_rule_2',
  'pages5-authority/authority_management/department_management_2/department_management_2',
  'pages16-store-construction/store_construction/store_construction_information/add_store_construction_information/add_store_construction_information',
  'pages9-logistics/logistics_management/warehouse_management/product_inventory/product_inventory',
]

/** The pages whose paths the app's code takes, other than to refresh them or to go back there. */
function linkedPages() {
  // Tabs and the sign-in page count as reachable from the start.
  const linked = new Set([...TABS, SIGN_IN_PAGE])
  // The folder is relative, so the tests must run from the directory that holds `app`.
  for (const file of readdirSync('app', { recursive: true, encoding: 'utf8' })) {
    // Tests, demos and the tables themselves name paths without leading anyone to them, so they
    // are passed over.
    if (!/\.(ts|vue)$/.test(file) || /(\.test|\.demo|\/paths|\/pages|\/walk)\.(ts|vue)$/.test(file)) continue
    // `useParent(paths.list)` says where a page belongs and opens nothing, so it is cut out before
    // the search.
    const text = readFileSync(`app/${file}`, 'utf8').replace(/useParent\([^)]*\)/g, '')
    // Recognises only an import of `paths` alone, on one line and in single quotes. Without `as`,
    // the name searched for is `paths`.
    for (const [, name = 'paths', from = ''] of text.matchAll(/import { paths(?: as (\w+))? } from '(.*)'/g)) {
      // '@/app/areas/customers/paths' gives "customers". A relative import is taken to mean the
      // file's own area, so areas/hotels/functions.ts gives "hotels"; another area's paths must be
      // imported through `@`.
      const area = from.startsWith('@') ? from.split('/').at(-2) : file.split('/')[1]
      // Finds `customersPaths.add` and takes "add". A path reached through brackets or
      // destructuring is not seen as a link.
      for (const [, page = ''] of text.matchAll(new RegExp(`\\b${name}\\.(\\w+)`, 'g')))
        linked.add(pageOf(paths[`./${area}/paths.ts`]![page]!))
    }
  }
  return linked
}

// The comparison is exact in both content and order, so an exception must stand in `BY_ADDRESS`
// where its page comes in `built`.
test('every page has a way in', () => {
  const linked = linkedPages()
  // One that has got its way in leaves the list.
  expect(built.filter((page) => !linked.has(page))).toEqual(BY_ADDRESS)
})
