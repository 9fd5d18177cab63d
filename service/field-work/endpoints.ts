import { CLOCK, type ClockInRecord } from '@/contract/field-work'
import { customerNow, Customers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { days, done, endpoint, found, rows, writingOnce } from '../core/endpoints'
import { day, file, id, ignored, oneOf, refuse, text, type Values } from '../core/fields'
import { paging } from '../core/paging'
import { demand, may } from '../core/rights'
import type { Records } from '../core/store'
import { metresBetween, placeFields, placeOf } from './places'
import { ClockIns, ClockPoints } from './tables'

const whereabouts = { ...placeFields, type: oneOf(['1', '2'], '打卡类型'), clock_id: id('打卡点') }

/** Where somebody clocks in. For work that must be within reach of the point; a visit needs none. */
function judged(records: Records, sent: Values<typeof whereabouts>) {
  const place = { ...placeOf(sent, '请先获取位置'), type: Number(sent.type) }
  if (place.type === CLOCK.visit) return { ...place, clock_id: 0, clock_name: '' }
  const point = records.need(ClockPoints, sent.clock_id, '请选择打卡点')
  const metres = metresBetween(place, point)
  if (metres > point.distance_use) refuse(`不在打卡范围内：距${point.name}${metres}米，有效距离${point.distance_use}米`)
  return { ...place, clock_id: point.id, clock_name: point.name }
}

export default {
  '/api/admin/clock_check': endpoint('anyone', whereabouts, (sent, { records }) => found(judged(records, sent), '可以打卡')),

  '/api/admin/add_clock': writingOnce(
    'anyone',
    '打卡',
    {
      rel_address: text('位置'),
      address: text('地址描述'),
      customer_name: ignored,
      customer_id: id('客户'),
      contacts: text('联系人', { max: 50 }),
      mobile: text('手机', { max: 50 }),
      purpose: text('目的'),
      plan: text('进度'),
      post: text('职务', { max: 50 }),
      ...whereabouts,
      image: file,
    },
    (sent, { records, account: { user_id, user_name }, service }) => {
      const { rel_address, address, customer_id, contacts, mobile, purpose, plan, post, image } = sent
      const place = judged(records, sent)
      const customer_name = customer_id ? records.need(Customers, customer_id).name : ''
      const told = { address, customer_name, post, contacts, mobile, purpose, plan }
      const { id } = records.add(ClockIns, {
        ...place,
        ...told,
        rel_address,
        customer_id,
        admin_id: user_id,
        user_name,
        add_time: clock.now(),
        words: [user_name, place.clock_name, ...Object.values(told)].join('\n'),
        // last, so that a refusal leaves no picture behind
        image: image?.content.length ? [service.pictures.keep(image)] : [],
      })
      return done('打卡成功', 1, { id })
    },
  ),

  /** Without the office's right, people read their own records. */
  '/api/admin/clock_list': endpoint(
    'anyone',
    {
      page: paging(),
      admin_id: id('员工'),
      keyword: text('关键字'),
      type: oneOf(['', '1', '2'], '打卡类型'),
      start_time: day('开始时间'),
      end_time: day('结束时间'),
    },
    ({ page, admin_id, keyword, type, start_time, end_time }, call) => {
      const me = call.account.user_id
      if (admin_id && admin_id !== me) demand(call, 'office.read')
      const where = {
        admin_id: may(call, 'office.read') ? admin_id || undefined : me,
        type: Number(type) || undefined,
        words: { has: keyword },
        add_time: days(start_time, end_time),
      }
      const found = call.records.find(ClockIns, { where, order: ['-add_time', '-id'], ...page })
      return rows<ClockInRecord & { supplier_id?: number }>(
        found.map(({ words: _words, ...record }) => ({
          ...record,
          customer_name: customerNow(call.records, record),
          supplier_id: call.records.company,
        })),
      )
    },
  ),
}
