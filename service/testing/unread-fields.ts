// A field that a screen sends and its endpoint does not declare would be lost without a word, while the user reads 保存成功.
import type { Service } from '../core/service'

/** What requests carry for other services: this one works it out itself, or knows the record by another name. */
const LEFT_OUT: Record<string, string> = {
  // what was read with the record travels back with it
  '/api/custom/add_edit': 'identity web_business introduction experience my_web',
  '/api/custom/street_category_info': 'id',
  '/api/custom/supplier_rank_info': 'id',
  '/api/custom/arrears_log': 'user_id',
  '/api/hotel/addEdit': 'status create_time update_time rank_name address_info',
  '/api/shop/edit_config': 'id',
  '/api/supplier/ad_add_edit': 'goods_name goods_img',
  // sums and debts
  '/api/order/add': 'id arrears_price',
  '/api/order/edit': 'arrears_price',
  '/api/order/add_edit_cash_form': 'total_price',
  '/api/supplier_purchase/batch_confirm_pay': 'total_price',
  // the kinds of codes and packages
  '/api/index/send_msg_code': 'record_type',
  '/api/index/forget_password_code': 'user_name supplier_id',
  '/api/update/check': 'type',
}

export function unreadFields({ endpoints }: Pick<Service, 'endpoints'>, path: string, sent: object): string[] {
  const { fields, deed } = endpoints.get(path) ?? {}
  if (!fields) return []
  // Whatever changes something can be told which revision the user saw.
  const common = ['app_token', ...('page' in fields ? ['limit'] : []), ...(deed ? ['revision'] : [])]
  const read = new Set([...common, ...Object.keys(fields), ...(LEFT_OUT[path]?.split(' ') ?? [])])
  return Object.keys(sent)
    .filter((name) => !read.has(name))
    .map((name) => `${path} does not know ${name}`)
}
