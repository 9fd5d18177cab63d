/*
 * Serves dealers, their groups and the payments made to them. Handlers check what the fields
 * cannot, such as whether a group exists or an area holds together, and then read or write through
 * records. A payment is handed to payDealer, which books it. Groups and dealers hang together by
 * cat_id: a dealer may be without a group, but a group cannot go while dealers point to it.
 */
import type { Dealer, DealerGroup } from '@/contract/dealers'
import { yuan } from '@/contract/money'
import { PAYMENT_FIELDS } from '../books/payments'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, ids, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { refuseUnknown } from '../core/references'
import type { Right } from '../core/rights'
import type { Records } from '../core/store'
import { COUNTRY, regionsUnder, regionText } from '../regions/regions'
import { payDealer } from './payments'
import { DealerGroups, DealerPayments, Dealers } from './tables'

/** Who pays dealers has to find them, and to see what they have got. */
const READERS: Right[] = ['dealers.read', 'finance.write']

/**
 * Answers carry the key twice, as suppliers_id and as dealer_id. A dealer without a group gets an
 * empty cat_name. The area is stored as text with commas and split here to be named.
 */
const dealerRow = (records: Records, dealer: Dealer) => ({
  ...dealer,
  dealer_id: dealer.suppliers_id,
  cat_name: records.get(DealerGroups, dealer.cat_id)?.cat_name ?? '',
  area_name: regionText(...dealer.area.split(',')),
})

/** Each region lies in the one before it. */
const isArea = (area: number[]) => area.every((id, at) => regionsUnder(area[at - 1] ?? COUNTRY).some(({ region_id }) => region_id === id))

export default {
  '/api/dealer/get_list': endpoint(READERS, { page: paging() }, ({ page }, { records }) =>
    rows(records.find(Dealers, page).map((dealer) => dealerRow(records, dealer))),
  ),

  '/api/dealer/detail': endpoint(READERS, { dealer_id: id() }, ({ dealer_id }, { records }) =>
    found(dealerRow(records, records.need(Dealers, dealer_id))),
  ),

  '/api/dealer/add_edit': writingOnce(
    'dealers.write',
    addOrEdit('经销商'),
    {
      dealer_id: id(),
      suppliers_name: required(text('经销商名称', { max: 60 }), '经销商名称'),
      contact: text('联系人', { max: 30 }),
      phone: text('联系电话', { max: 30 }),
      address: text('详细地址'),
      cat_id: id('分组'),
      area: ids('所在地区'),
    },
    ({ dealer_id, area, ...fields }, { records }) => {
      // A dealer may be saved without a group; an id that is sent has to exist.
      refuseUnknown(records, DealerGroups, '分组', fields.cat_id)
      // For an area [a, b], a must lie directly under COUNTRY and b directly under a. An empty
      // area passes, because every holds for an empty list.
      if (!isArea(area)) refuse('所在地区不正确')
      // Joined with commas, the form that dealerRow splits again. Without a dealer_id the save
      // adds a dealer, and its new id is taken from the result.
      const { suppliers_id } = records.save(Dealers, dealer_id, { ...fields, area: area.join() })
      return done(dealer_id ? '修改成功' : '添加成功', 1, { dealer_id: suppliers_id, suppliers_id })
    },
  ),

  '/api/dealer/move': writing(
    'dealers.write',
    '转移经销商',
    { dealer_id: required(ids('经销商'), '经销商'), cat_id: id('分组') },
    ({ dealer_id, cat_id }, { records }) => {
      // Checked before the loop, so that no dealer is sent to a group that does not exist.
      records.need(DealerGroups, cat_id)
      // With '5,99999' dealer 5 is already changed when 99999 is refused. The move still has to be
      // all or nothing, so this relies on a refused request being undone as a whole.
      for (const each of dealer_id) if (!records.change(Dealers, each, { cat_id })) refuse('没有找到经销商')
      return done('转移成功')
    },
  ),

  '/api/dealer/pay': writingOnce('finance.write', '经销商付款', { dealer_id: id(), ...PAYMENT_FIELDS }, ({ dealer_id, ...sent }, call) => {
    const { id, payment_sn } = payDealer(call, dealer_id, sent)
    // The number is drawn while booking, so it can be passed on only afterwards.
    call.about(payment_sn)
    return done('付款成功', 1, { id })
  }),

  '/api/dealer/log_list': endpoint(READERS, { dealer_id: id(), page: paging() }, ({ dealer_id, page }, { records }) => {
    // An unknown dealer is refused instead of being answered with an empty log.
    records.need(Dealers, dealer_id)
    // Amounts are in fen up to here. Price and discount are added as fen before yuan formats them:
    // 10000 + 500 gives '105.00'.
    return rows(
      records.find(DealerPayments, { where: { dealer_id }, ...page }).map(({ price, discount_price, ...payment }) => ({
        ...payment,
        type: '付款',
        price: yuan(price),
        discount_price: yuan(discount_price),
        tatol_price: yuan(price + discount_price),
      })),
    )
  }),

  '/api/dealer/cat_list': endpoint('dealers.read', {}, (_, { records }) =>
    rows(
      records.find(DealerGroups, { order: ['sort', 'id'] }).map(({ sort, ...group }): DealerGroup => ({
        ...group,
        Sort: sort,
        number: records.count(Dealers, { cat_id: group.cat_id }),
        supplier_id: records.company!,
        parent_id: 0,
      })),
    ),
  ),

  '/api/dealer/cat_list_dealer': endpoint('dealers.read', { cat_id: id(), page: paging() }, ({ cat_id, page }, { records }) =>
    rows(records.find(Dealers, { where: { cat_id }, ...page })),
  ),

  '/api/dealer/add_edit_cat': writingOnce(
    'dealers.write',
    addOrEdit('经销商分组'),
    { cat_id: id(), cat_name: required(text('分组名称', { max: 30 }), '分组名称'), cat_desc: text('分组描述'), sort: whole('排序') },
    ({ cat_id, ...fields }, { records }) => {
      // Leaving out the group's own id lets an edit keep its name without clashing with itself.
      if (records.first(DealerGroups, { cat_name: fields.cat_name, id: { not: cat_id } })) refuse('已有同名的分组')
      return done(cat_id ? '修改成功' : '添加成功', 1, { cat_id: records.save(DealerGroups, cat_id, fields).cat_id })
    },
  ),

  '/api/dealer/remove_cat': writing('dealers.write', '删除经销商分组', { cat_id: id() }, ({ cat_id }, { records }) => {
    records.need(DealerGroups, cat_id)
    // Has to come before the removal: dealers left behind would point to a group that is gone and
    // show no group name.
    if (records.count(Dealers, { cat_id })) refuse('该分组下还有经销商，请先转移再删除')
    records.remove(DealerGroups, cat_id)
    return done('删除成功')
  }),
}
