import { toFen, yuan } from '@/contract/money'
import { MARKET_TYPES, TENDER_OBJECTS, TENDER_TYPES, type TenderBid, type TenderLine, type TenderRow } from '@/contract/tenders'
import { GoodsItems, Variants } from '../books/tables/goods'
import { clock } from '../core/clock'
import { addOrEdit, days, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { choiceOf, day, dayAndTime, id, jsonRecords, number, refuse, text, type Values } from '../core/fields'
import { paging } from '../core/paging'
import { anyHas, type Records } from '../core/store'
import { allUnits } from '../goods/rows'
import { Bids, isOver, type Tender, Tenders } from './tables'

const lineFields = {
  goods_id: id('商品'),
  goods_attr_id: id('规格'),
  product_id: id('货品'),
  unit: text('单位'),
  goods_number: number('数量'),
}

/** Names and units come from the catalogue. A line that the tender has already keeps them, whatever has become of the goods. */
function readLine(records: Records, sent: Values<typeof lineFields>, at: number, stored: TenderLine[]): TenderLine {
  const { goods_id, goods_attr_id, product_id, goods_number = '' } = sent
  const wrong = (what: string) => refuse(`第${at + 1}个商品${what}`)
  if (goods_number !== '' && goods_number <= 0) wrong('的数量必须大于0')
  const goods_attr = goods_attr_id || ''
  const kept = stored.find((line) => line.goods_id === goods_id && line.goods_attr === goods_attr && line.unit === sent.unit)
  if (kept) return { ...kept, goods_number }

  const goods = records.get(GoodsItems, goods_id) ?? wrong('不存在')
  const variant = goods_attr_id ? (records.first(Variants, { goods_attr_id, goods_id }) ?? wrong('的规格不存在')) : undefined
  const unit_list = allUnits(goods, variant)
  const { unit_name, unit_ratio } = unit_list.find(({ unit_name }) => !sent.unit || unit_name === sent.unit) ?? wrong('的单位不正确')
  const named = { goods_id, goods_name: goods.goods_name, goods_thumb: goods.goods_thumb, attr_value: variant?.attr_value ?? '' }
  return { ...named, goods_attr, product_id: product_id || '', unit: unit_name, product_ratio: Number(unit_ratio), unit_list, goods_number }
}

function tenderRow(records: Records, tender: Tender): TenderRow {
  const { goods_names: _names, attr_values: _values, ...row } = tender
  return { ...row, bidder_total: records.count(Bids, { tender_id: tender.id }), is_over: isOver(tender, clock.now()) }
}

export default {
  '/api/procurement/invite_list': endpoint(
    'purchasing.read',
    { page: paging(), goods_attr: text(), goods_name: text(), key: text(), start: day('开始日期'), end: day('结束日期'), user_id: id() },
    ({ page, goods_attr, goods_name, key, start, end, user_id }, { records }) => {
      const where = {
        goods_names: { has: goods_name },
        attr_values: { has: goods_attr },
        any: anyHas(key, 'title', 'note'),
        add_time: days(start, end),
        user_id: user_id || undefined,
      }
      return rows(records.find(Tenders, { where, ...page }).map((tender) => tenderRow(records, tender)))
    },
  ),

  '/api/procurement/see_invite': endpoint('purchasing.read', { id: id('招标') }, ({ id }, { records }) =>
    found(tenderRow(records, records.need(Tenders, id))),
  ),

  // A save replaces all lines.
  '/api/procurement/add_edit_invite': writingOnce(
    'purchasing.write',
    addOrEdit('招标'),
    {
      id: id('招标'),
      goods_list: jsonRecords(lineFields, '商品'),
      title: text('标题', { max: 100 }),
      note: text('备注'),
      deadline: dayAndTime('截止时间'),
      market_type: choiceOf(MARKET_TYPES, '市场类型'),
      tender_type: choiceOf(TENDER_TYPES, '招标类型'),
      tender_object: choiceOf(TENDER_OBJECTS, '招标对象'),
      bond: number('保证金'),
    },
    ({ id, goods_list: sent, bond, tender_type, tender_object, ...terms }, { records, account: { user_id, user_name } }) => {
      if (!sent.length) refuse('请选择商品')
      if (bond && bond < 0) refuse('保证金不能小于0')
      const stored = id ? records.need(Tenders, id).goods_list : []
      const goods_list = sent.map((line, at) => readLine(records, line, at, stored))
      const fields = {
        ...terms,
        tender_type: tender_type || '0',
        tender_object: tender_object || '0',
        bond: bond === undefined ? '' : yuan(toFen(bond)),
        goods_list,
        goods_names: goods_list.map((line) => line.goods_name).join(' '),
        attr_values: goods_list.map((line) => line.attr_value).join(' '),
      }
      const tender = records.save(Tenders, id, fields, { user_id, user_name, add_time: clock.now() })
      return done(id ? '修改成功' : '添加成功', 1, { id: tender.id })
    },
  ),

  '/api/procurement/remove_invite': writing('purchasing.write', '移除招标', { id: id('招标') }, ({ id }, { records }) => {
    records.remove(Tenders, records.need(Tenders, id).id)
    records.removeAll(Bids, { tender_id: id })
    return done('移除成功')
  }),

  // All at once, the lowest first.
  '/api/procurement/bidder_list': endpoint('purchasing.read', { id: id('招标') }, ({ id }, { records }) => {
    const bids = records.find(Bids, { where: { tender_id: records.need(Tenders, id).id }, order: ['amount', 'id'] })
    return rows(bids.map(({ tender_id: _, amount, ...bid }): TenderBid => ({ ...bid, total_price: yuan(amount) })))
  }),
}
