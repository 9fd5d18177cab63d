/*
 * Lists and records staff visits to a customer, and lists today's looks at goods in the web shop.
 * A visit is stored with just the id of its author; name, picture and department are looked up
 * when the list is read, so they show their present state.
 */
import { Customers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { done, endpoint, rows, writingOnce } from '../core/endpoints'
import { id, number, refuse, required, text, texts } from '../core/fields'
import { paging } from '../core/paging'
import { Accounts } from '../core/session'
import { Departments } from '../staff/tables'
import { BrowseRecords, FollowUps } from './tables'

export default {
  '/api/admin/process_list': endpoint(
    'customers.read',
    { customer_id: required(id('客户'), '客户'), page: paging() },
    ({ customer_id, page }, { records }) => {
      // Read once for the whole page, instead of once for each visit.
      const departments = new Map(records.find(Departments).map((each) => [each.id, each.depart_name]))
      return rows(
        records.find(FollowUps, { where: { customer_id }, ...page }).map((visit) => {
          // A visit whose author has no account any more still appears, with these fields empty.
          const author = records.get(Accounts, visit.user_id)
          return {
            id: visit.id,
            create_time: visit.create_time,
            headimg: author?.headimg ?? '',
            user_name: author?.user_name ?? '',
            depart_name: departments.get(author?.depart_id ?? 0) ?? '',
            content: visit.content,
            img: visit.img,
            address: visit.address,
            lng: visit.lng,
            lat: visit.lat,
          }
        }),
      )
    },
  ),

  '/api/admin/add_process': writingOnce(
    'customers.write',
    '跟进客户',
    {
      customer_id: required(id('客户'), '客户'),
      content: text('内容', { max: 2000 }),
      img: texts('图片'),
      address: text('地址'),
      lng: number('经度'),
      lat: number('纬度'),
      type: text(),
    },
    ({ customer_id, content, img, address, lng = 0, lat = 0, type }, { records, account, about }) => {
      // An unknown customer ends the request here, before anything is stored.
      about(records.need(Customers, customer_id, '没有找到这个客户').name)
      // Any one of text, picture, address or position will do. The longitude stands for the
      // position, and 0 means that none was sent.
      if (!content && !img.length && !address && !lng) refuse('请填写内容')
      records.add(FollowUps, { customer_id, user_id: account.user_id, type, content, img, address, lng, lat, create_time: clock.now() })
      return done('保存成功')
    },
  ),

  '/api/custom/scan_log': endpoint('customers.read', {}, (_, { records }) => {
    // Keeps names for this one request, so that a customer with many looks is read once.
    const names = new Map<number, string>()
    const customerName = (customer_id: number) => {
      if (!names.has(customer_id)) {
        const customer = records.get(Customers, customer_id)
        // A customer who is not found is kept as empty text, which is why the test above asks
        // `has` and not for a value. The filter avoids a trailing space where there is no contact.
        names.set(customer_id, customer ? [customer.name, customer.contacts].filter(Boolean).join(' ') : '')
      }
      return names.get(customer_id)!
    }
    return rows(
      records
        .find(BrowseRecords, { where: { add_time: { from: clock.today() } } })
        .map(({ id: scan, user_name, customer_id, goods_name }) => ({
          id: scan,
          user_name,
          customer_id,
          customer_name: customerName(customer_id),
          goods_name,
        })),
    )
  }),
}
