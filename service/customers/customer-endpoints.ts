import { type CustomerDetail, type CustomerRow, NO_CATEGORY } from '@/contract/customers'
import { yuan } from '@/contract/money'
import { refuseUnclearCredit } from '../books/credit'
import { advanceLeft } from '../books/forms'
import { waitingFor } from '../books/payments'
import { customer as customerOf } from '../books/sides'
import { debtOf, debtsOf } from '../books/standing'
import { type Customer, Customers } from '../books/tables/parties'
import { addOrEdit, done, endpoint, found, nothing, rows, writing } from '../core/endpoints'
import { entryOf, type Field, given, id, ids, number, optional, refuse, text, whole } from '../core/fields'
import { pagingOrAll, type Slice } from '../core/paging'
import { askForSecond, refuseUnknown, SECOND_OF_NAME } from '../core/references'
import { Accounts } from '../core/session'
import { anyHas, type Order, type Records, type Where } from '../core/store'
import { Brands, ShopCategories } from '../goods/tables'
import { placedIn } from '../regions/regions'
import { inCategory } from './categories'
import { addCustomer, customerTexts, fileCustomer } from './register'
import { CustomerCategories, CustomerGrades } from './tables'
import { tradeOf } from './trade'

/** rows on a page, where none are asked for */
const CUSTOMER_PAGE = 20

const categoryNames = (records: Records) => {
  const names = new Map(records.find(CustomerCategories).map(({ cat_id, cat_name }) => [cat_id, cat_name]))
  return ({ cat_ids }: Customer) => cat_ids.map((cat_id) => ({ cat_id, cat_name: names.get(cat_id) ?? '' }))
}

/** People know a customer by the sign on the shop, by its code, by who runs it, or by the number that calls. A colleague's whole name finds those that he looks after. */
function customerRows(records: Records, text: string, where: Where<typeof Customers>, page?: Slice, order?: Order<typeof Customers>) {
  const named = categoryNames(records)
  const owed = debtsOf(records, 'customer')
  const known = anyHas(text, 'name', 'customer_code', 'contacts', 'mobile_phone')
  const salesman = text && records.first(Accounts, { user_name: text })
  const customers = records.find(Customers, {
    where: { ...where, any: salesman ? [{ any: known }, { salesman_id: salesman.user_id }] : known },
    calledFirst: [text, 'name', 'customer_code'],
    order,
    ...page,
  })
  return rows(
    customers.map((customer): CustomerRow => ({
      customer_id: customer.customer_id,
      userid: customer.userid,
      name: customer.name,
      contacts: customer.contacts,
      mobile_phone: customer.mobile_phone,
      // Documents take this one: goods are not sent to a street without its city.
      address: placedIn(customer.area, customer.address),
      headimg: customer.headimg,
      arrears_price: yuan(owed(customer.customer_id, customer.arrears)),
      advance_price: yuan(customer.advance ?? 0),
      cat_info: named(customer),
    })),
  )
}

// Which customers are asked for: those of a category, of a grade, or all.
const KINDS: Record<string, (records: Records, type_id: number) => Where> = {
  '1': (records, type_id) => inCategory(records, type_id),
  '2': (_, type_id) => ({ c_rank_id: type_id }),
}

const sex: Field<number> = (value, name) => {
  const read = whole('性别')(value, name) || 1
  return [1, 2, 3].includes(read) ? read : refuse('性别不正确')
}

export default {
  // An empty type asks for all customers, an empty page for every row at once.
  '/api/custom/get_customer_list': endpoint(
    'anyone',
    { type: text(), type_id: text(), keyword: text(), page: pagingOrAll(CUSTOMER_PAGE) },
    ({ type, type_id, keyword, page }, { records }) => {
      const where = type_id ? entryOf(KINDS, '筛选类型')(type, 'type')?.(records, number()(type_id, 'type_id') ?? 0) : {}
      return customerRows(records, keyword, { ...where }, page)
    },
  ),

  // Collectors read this list for the customers who owe, so they come first.
  '/api/custom/search_customer_name': endpoint(
    'anyone',
    { name: text(), page: pagingOrAll(CUSTOMER_PAGE) },
    ({ name, page }, { records }) => customerRows(records, name, {}, page, ['-arrears', '-id']),
  ),

  '/api/order/search_custom': endpoint('anyone', { name: text(), page: pagingOrAll(CUSTOMER_PAGE) }, ({ name, page }, { records }) =>
    customerRows(records, name, {}, page),
  ),

  '/api/custom/get_user_info': endpoint('customers.read', { customer_id: id(), form_id: id() }, ({ customer_id, form_id }, { records }) => {
    const customer = records.get(Customers, customer_id)
    if (!customer) return nothing('没有找到这个客户')
    const { arrears: _arrears, advance = 0, add_time: _, cat_ids, ...fields } = customer
    const authorised = ids()(customer.goods_cate_list, '')
    return found({
      ...fields,
      cat_id: cat_ids.join(',') || NO_CATEGORY.cat_id,
      cat_info: categoryNames(records)(customer),
      arrears_price: yuan(debtOf(records, customerOf(customer_id))),
      advance_price: yuan(advance),
      unused_advance: yuan(advanceLeft(records, customerOf(customer_id), form_id).left),
      waiting_price: yuan(waitingFor(records, customerOf(customer_id))),
      brand_name: records.get(Brands, Number(customer.brand_list) || 0)?.brand_name ?? '',
      goods_cate_names: records
        .find(ShopCategories, { where: { id: authorised }, order: ['id'] })
        .map((category) => category.cat_name)
        .join('、'),
      rank_name: records.get(CustomerGrades, customer.c_rank_id)?.rank_name ?? '',
      salesman_name: records.get(Accounts, customer.salesman_id)?.user_name ?? '',
      ...tradeOf(records, customer_id),
    } satisfies CustomerDetail)
  }),

  // An empty customer_id makes a new customer. Keys that are not sent keep their stored value.
  '/api/custom/add_edit': writing(
    'customers.write',
    addOrEdit('客户'),
    {
      customer_id: id(),
      ...customerTexts,
      sex: optional(sex),
      c_rank_id: optional(id('等级')),
      salesman_id: optional(id('业务员')),
      cat_id: optional(ids('客户分类')),
      ...SECOND_OF_NAME,
    },
    ({ customer_id, cat_id, second_of_name, ...sent }, { records }) => {
      const fields = given(sent)
      const stored = customer_id ? records.need(Customers, customer_id, '没有找到这个客户') : undefined
      const { name = stored?.name, c_rank_id, salesman_id, brand_list, goods_cate_list } = fields
      if (!name) return refuse('请输入客户名称')
      refuseUnclearCredit(fields, stored)
      refuseUnknown(records, CustomerGrades, '客户等级', c_rank_id)
      refuseUnknown(records, Accounts, '业务员', salesman_id, stored?.salesman_id)
      refuseUnknown(records, Brands, '品牌', brand_list, stored?.brand_list)
      refuseUnknown(records, ShopCategories, '授权分类', goods_cate_list, stored?.goods_cate_list)
      // The same customer again is a save whose answer got lost.
      if (!stored && fields.mobile_phone && records.first(Customers, { mobile_phone: fields.mobile_phone, name }))
        refuse('已有同名同手机号的客户')
      if (second_of_name === '' && name !== stored?.name && records.first(Customers, { name })) askForSecond('客户', name)
      if (stored) {
        records.change(Customers, customer_id, fields)
        if (cat_id) fileCustomer(records, customer_id, cat_id)
        return done('修改成功', 0, { customer_id })
      }
      return done('新增成功', 0, { customer_id: addCustomer(records, { ...fields, name, cat_ids: cat_id }).customer_id })
    },
  ),
}
