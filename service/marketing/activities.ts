// What the five kinds of activity do alike: they are listed, read, saved and ended.
import { type Activity, type ActivityKind, RUNNING } from '@/contract/marketing'
import { yuan } from '@/contract/money'
import { done, endpoint, found, rows, writing, type WritingCall } from '../core/endpoints'
import { dayAndTime, id, oneOf, refuse, required, text, type Values } from '../core/fields'
import { paging } from '../core/paging'
import type { Records } from '../core/store'
import { checkedGoods, goodsOf, named, pricesOf } from './goods'
import { Activities, type StoredActivity } from './tables'
import { runningNow, stateOf, windowOf } from './windows'

const NAMES: Record<ActivityKind, string> = { groupbuy: '拼团', seckill: '秒杀', presale: '预售', auction: '拍卖', Favourable: '优惠促销' }

function described(records: Records, stored: StoredActivity): Activity {
  const { act_id, act_name, act_desc, logo, start_time, end_time } = stored
  const goods = goodsOf(records, stored.goods_ids)
  const [first] = goods
  const { lowest, highest } = first ? pricesOf(records, first) : { lowest: 0, highest: 0 }
  return {
    act_id,
    act_name,
    act_desc,
    logo,
    start_time,
    end_time,
    status: stateOf(stored, RUNNING),
    specify_goods: goods.map(named),
    goods_id: first?.goods_id ?? 0,
    goods_name: first?.goods_name ?? '',
    goods_price: first ? yuan(lowest) : '',
    more_prices: highest > lowest,
  }
}

const need = (records: Records, kind: ActivityKind | ActivityKind[], act_id: number) =>
  records.first(Activities, { act_id, kind }) ?? refuse('没有找到活动')

/** What a reader gets of an activity and its terms. */
type Shown<Terms, Row> = (activity: Activity, terms: Terms, records: Records) => Row

export const listing = <Terms, Row>(kind: ActivityKind, shown: Shown<Terms, Row>) =>
  endpoint('marketing.read', { progress: oneOf(['', '0', '1']), page: paging() }, ({ progress, page }, { records }) =>
    rows(
      records
        .find(Activities, { where: { kind, ...(progress === '1' && runningNow()) }, ...page })
        .map((stored) => shown(described(records, stored), stored.terms as Terms, records)),
    ),
  )

export const reading = <Terms, Row>(kinds: ActivityKind[], shown: Shown<Terms, Row>) =>
  endpoint('marketing.read', { act_id: id() }, ({ act_id }, { records }) => {
    const stored = need(records, kinds, act_id)
    return found(shown(described(records, stored), stored.terms as Terms, records))
  })

export const ending = (kind: ActivityKind) =>
  writing('marketing.write', `结束${NAMES[kind]}活动`, { act_id: id() }, ({ act_id }, { records }) => {
    if (need(records, kind, act_id).is_ended) refuse('该活动已经结束')
    records.change(Activities, act_id, { is_ended: 1 })
    return done('活动已结束')
  })

/** The fields of every kind's save. */
export const HEAD = {
  act_id: id(),
  is_add: oneOf(['', '0', '1']),
  act_name: required(text('活动名称', { max: 60 }), '活动名称'),
  start_time: dayAndTime('开始时间'),
  end_time: dayAndTime('结束时间'),
  logo: text('活动封面'),
}

export const saveDeed = (kind: ActivityKind) => (sent: Record<string, unknown>) =>
  `${sent.is_add === '1' ? '新增' : '修改'}${NAMES[kind]}活动`

type Head = Values<typeof HEAD>

/** The record that a save changes; none where it adds one. */
export const edited = (records: Records, kind: ActivityKind, { is_add, act_id }: Head) =>
  is_add === '1' ? undefined : need(records, kind, act_id)

/** Whatever is sent beside the head, the goods and the description are the kind's terms. */
export function saveActivity(kind: ActivityKind, sent: Head & { goods_id: number[]; act_desc: string }, { records, about }: WritingCall) {
  const { act_id: _, is_add: __, act_name, act_desc, start_time, end_time, logo, goods_id, ...terms } = sent
  const stored = edited(records, kind, sent)
  const goods_ids = checkedGoods(records, goods_id, stored?.goods_ids)
  const fields = { act_name, act_desc, logo, goods_ids, terms, ...windowOf(start_time, end_time) }
  const { act_id } = records.save(Activities, stored?.act_id ?? 0, fields, { kind, is_ended: 0 })
  about(act_id)
  return done(stored ? '修改成功' : '添加成功', 1, { act_id })
}
