// What members ask for in the web shop, the quotes that answer them, and the catalogue that they read there.
import { addNumbers } from '@/contract/money'
import {
  FEE_FIELDS,
  type OnlineRepairOrder,
  QUOTE_LINE_FIELDS,
  QUOTE_TYPE,
  REPAIR_REQUEST_STATE,
  REPAIR_REQUEST_TAGS,
} from '@/contract/repairs'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { type Field, id, longText, oneOf, price, records as listOf, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import type { Records } from '../core/store'
import { Members } from '../members/tables'
import { changeOpenRequest } from './requests'
import { RepairCatalogue, type RepairRequest, RepairRequests } from './tables'

/** Forms send every row that they show; the untouched ones are not kept. */
const filled = <Row extends Record<string, string>>(sent: Row[]) => sent.filter((row) => Object.values(row).some(Boolean))

/** An amount that stays as it was typed, and may be left open. */
const typedPrice =
  (label: string): Field<string> =>
  (value, name) => {
    // Called just to refuse what is no price; its result is dropped. The typed text is kept, so
    // '30' stays '30' and does not become 3000 fen.
    price(label)(value, name)
    return text(label)(value, name)
  }

/**
 * The member's id is taken out of the request, and the member's name goes out in its place.
 */
function requestRow(records: Records, { member_id, ...request }: RepairRequest): OnlineRepairOrder {
  const member = records.get(Members, member_id)
  // `users` stays `undefined` if the member is not found. Each state that a request can have needs
  // an entry in `REPAIR_REQUEST_TAGS`, or the lookup of its name fails.
  return {
    ...request,
    users: member && { user_name: member.user_name },
    repair_status: REPAIR_REQUEST_TAGS[request.status_back]!.name,
    total_num: addNumbers(...request.goods_info.map((line) => line.back_goods_number)),
  }
}

/**
 * Quoting and closing both go through `changeOpenRequest`, which refuses a request that is closed
 * or completed. The entries of the catalogue have no such states and are saved directly.
 */
export default {
  '/api/after_sale/repair_list': endpoint('repairs.read', { page: paging(5), status_back: whole('维修状态') }, (sent, { records }) => {
    // Just 0 stands for every state. A negative state such as -1 is a real one and is searched
    // for.
    const where = { status_back: sent.status_back || undefined }
    return rows(records.find(RepairRequests, { where, order: ['-id'], ...sent.page }).map((request) => requestRow(records, request)))
  }),

  '/api/after_sale/repair_info': endpoint('repairs.read', { back_id: id('维修申请') }, ({ back_id }, { records }) =>
    found(requestRow(records, records.need(RepairRequests, back_id))),
  ),

  '/api/after_sale/price_insert': writing(
    'repairs.write',
    ({ type }) => (type === QUOTE_TYPE.revised ? '修改维修报价' : '维修报价'),
    {
      back_id: id('维修申请'),
      repair_desc: text('故障分析'),
      total_price: typedPrice('合计维修费'),
      discount: text('折扣', { max: 20 }),
      repair_list: listOf(QUOTE_LINE_FIELDS, '报价明细'),
      maintenance_user: text('负责维修人', { max: 30 }),
      maintenance_tel: text('负责维修人电话', { max: 30 }),
      type: oneOf(Object.values(QUOTE_TYPE), '报价类型'),
      usedtime: text('维修时长', { max: 30 }),
    },
    ({ back_id, repair_list, type, ...quote }, { records }) => {
      // The quote replaces the former one as a whole, including its lines, and puts the request
      // into the quoted state even if it was there already. `type` is not stored; it picks the
      // words of the title and of the answer.
      changeOpenRequest(records, back_id, '报价', { ...quote, repair_info: filled(repair_list), status_back: REPAIR_REQUEST_STATE.quoted })
      return done(type === QUOTE_TYPE.revised ? '修改成功' : '报价成功')
    },
  ),

  '/api/after_sale/close_repair': writing(
    'repairs.write',
    '关闭维修申请',
    { back_id: id('维修申请'), note: text('备注') },
    ({ back_id, note }, { records }) => {
      // Changes the note and the state alone, so a quote given earlier remains readable on the
      // closed request.
      changeOpenRequest(records, back_id, '关闭', { note, status_back: REPAIR_REQUEST_STATE.closed })
      return done('关闭成功', 0)
    },
  ),

  '/api/after_sale/repair_goods_list': endpoint('repairs.read', { page: paging(5), name: text() }, ({ page, name }, { records }) =>
    rows(records.find(RepairCatalogue, { where: { repair_name: { has: name } }, order: ['-id'], ...page })),
  ),

  '/api/after_sale/repair_goods': endpoint('repairs.read', { id: id('维修项目') }, (sent, { records }) =>
    found(records.need(RepairCatalogue, sent.id)),
  ),

  '/api/after_sale/repair_goods_info': endpoint('repairs.read', { id: id('维修项目') }, (sent, { records }) =>
    rows(records.need(RepairCatalogue, sent.id).repair_goods),
  ),

  '/api/after_sale/add_edit_repair': writingOnce(
    'repairs.write',
    addOrEdit('维修项目'),
    {
      id: id('维修项目'),
      repair_name: text('商品名', { max: 100 }),
      sm_date: longText('费用说明'),
      info_list: listOf(FEE_FIELDS, '维修相关信息'),
    },
    ({ id: entry_id, info_list, ...entry }, { records }) => {
      // Without an id this adds an entry, otherwise it changes the one named. The fee rows are
      // replaced as a whole, so a row that the form leaves out is gone; `filled` drops the empty
      // ones. They are stored as `repair_goods`, which the path for the fees of one entry reads
      // back.
      const saved = records.save(RepairCatalogue, entry_id, { ...entry, repair_goods: filled(info_list) })
      // A new entry gets its id on saving, so the answer has to carry it.
      return done('保存成功', 1, { id: saved.id })
    },
  ),
}
