/*
 * Gives a company the storefront records it starts with: a sales title made from its name, one row
 * of shop details and a layout for each pairing of document kind and paper. The shop's endpoints
 * rely on that one row being there.
 */
import { BILL_TEXT_KINDS } from '@/contract/bill-texts'
import { LAYOUT, PRINT_KINDS, SHOP_STATE } from '@/contract/storefront'
import type { Furnishing } from '../core/furnishing'
import { PAPERS } from './papers'
import { BillTexts, PrintTemplates, ShopConfigs } from './tables'

const bill_type_id = Number(BILL_TEXT_KINDS.salesTitle)

export default (({ give, company: { supplier_name } }) => {
  give(BillTexts, [{ bill_type_id, marke: `${supplier_name}销售单` }], { bill_type_id })
  give(ShopConfigs, [
    {
      shop_name: supplier_name,
      shop_title: supplier_name,
      shop_keywords: '',
      shop_province: '',
      shop_city: '',
      shop_address: '',
      qq: '',
      service_email: '',
      service_phone: '',
      shop_closed: SHOP_STATE.open,
      close_comment: '',
      shop_notice: '',
    },
  ])
  // Layout numbers start at 1, as `sketchOf` subtracts 1 again. In each kind A4 is number 1 and
  // chosen; 2 and 3 are spare.
  give(
    PrintTemplates,
    Object.entries(PRINT_KINDS).flatMap(([print_type, document]) =>
      PAPERS.map(({ name }, at) => ({
        title: `${document}（${name}）`,
        print_type,
        print_xuhao: at + 1,
        chose: at ? LAYOUT.spare : LAYOUT.chosen,
      })),
    ),
  )
}) satisfies Furnishing
