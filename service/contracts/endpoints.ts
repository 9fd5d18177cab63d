import {
  CONTRACT_STATUS,
  CONTRACT_TYPES,
  type ContractGoodsLine,
  type ContractHead,
  contractType,
  isDraft,
  PARTY_NAMES,
  SALES_CONTRACT,
  UNDECIDED,
} from '@/contract/contracts'
import { lineAmount, plainNumber, readNumber, yuan } from '@/contract/money'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Customers, Suppliers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { day, id, ids, ignored, jsonRecords, number, oneOf, refuse, required, text, texts, type Values, whole } from '../core/fields'
import { refuseIfInUse } from '../core/in-use'
import { findInTurn, pagingOrAll } from '../core/paging'
import { revisionOf } from '../core/revisions'
import { demand } from '../core/rights'
import type { Records } from '../core/store'
import { Agents } from '../finance/tables'
import { type Contract, Contracts } from './tables'

function partyName(records: Records, type: number, id: number) {
  const party = contractType(type)?.party
  if (party === 'supplier') return records.get(Suppliers, id)?.suppliers_name
  return party === 'agent' ? records.get(Agents, id)?.agent_name : records.get(Customers, id)?.name
}

function headOf(records: Records, contract: Contract): ContractHead {
  const { id, type, contract_obj, contract_sn, contract_name, status, audit_note = '', add_time } = contract
  const name = partyName(records, type, contract_obj)
  const party = name === undefined ? ('' as const) : { id: contract_obj, name }
  const revision = revisionOf(Contracts, contract)
  return { id, type, contract_obj: party, contract_sn, contract_name, status, audit_note, add_time, revision }
}

const LINE_FIELDS = { goods_id: id('商品'), goods_attr_id: id('规格'), goods_number: number('数量'), shop_price: number('售价') }

/** Goods that the contract names already may have left the catalogue since, and stay. */
function readLine(records: Records, sent: Values<typeof LINE_FIELDS>, stored: ContractGoodsLine[] = []): ContractGoodsLine {
  const { goods_id, goods_attr_id, goods_number = 0, shop_price = 0 } = sent
  function fromCatalogue() {
    const { goods_name, unit } = records.need(GoodsItems, goods_id)
    const variant = records.first(Variants, { goods_id, goods_attr_id }) ?? refuse(`${goods_name}没有这个规格`)
    return { goods_id, goods_attr_id, goods_name, goods_attr_name: variant.attr_value, unit }
  }
  const goods = stored.find((line) => line.goods_id === goods_id && line.goods_attr_id === goods_attr_id) ?? fromCatalogue()
  if (goods_number <= 0) refuse(`${goods.goods_name}的数量必须大于0`)
  if (shop_price < 0) refuse(`${goods.goods_name}的售价不能小于0`)
  const total_price = yuan(lineAmount(goods_number, shop_price))
  return { ...goods, goods_number: plainNumber(goods_number), shop_price: plainNumber(shop_price), total_price }
}

/** What order forms offer: all but those that were refused. */
const OFFERED = { status: { not: CONTRACT_STATUS.plan } }

const SUMS = { amount: '合同金额', bond: '保证金', liquidated_damages: '违约金' } as const

/** Whoever may read a contract sees the list that leads to it. */
const READING = ['contracts.read', 'office.read'] as const

export default {
  /** Without a page it is what the pickers of order forms choose from, which everybody may see. */
  '/api/Finance/contract_list': endpoint(
    'anyone',
    { status: ids('状态'), type: whole('类型'), page: pagingOrAll(20) },
    ({ status, type, page }, call) => {
      if (page) demand(call, READING)
      const where = { ...(page ? {} : OFFERED), ...(status.length ? { status } : {}), type: type || undefined }
      const { plan } = CONTRACT_STATUS
      // Asked for with others, those that were refused stand above them.
      const groups =
        status.length > 1 && status.includes(plan)
          ? [plan, status.filter((each) => each !== plan)].map((status) => ({ ...where, status }))
          : [where]
      const contracts = findInTurn(call.records, Contracts, groups, page ?? { limit: -1, offset: 0 })
      return rows(contracts.map((each) => headOf(call.records, each)))
    },
  ),

  '/api/Finance/contract_list_sale': endpoint('anyone', {}, (_, { records }) =>
    rows(records.find(Contracts, { where: { ...OFFERED, type: SALES_CONTRACT } }).map((each) => headOf(records, each))),
  ),

  '/api/finance/contract_info': endpoint(READING, { id: id() }, ({ id }, { records }) => {
    const contract = records.need(Contracts, id)
    const { goods_list, ...fields } = contract
    return found({ ...fields, ...headOf(records, contract), goods_info: goods_list })
  }),

  /** Whatever is changed waits for review, also a contract that was confirmed before. So does a refused one that is handed in again. */
  '/api/finance/add_edit_contract': writingOnce(
    ['contracts.write', 'office.write'],
    addOrEdit('合同'),
    {
      id: id(),
      type: oneOf(
        CONTRACT_TYPES.map(({ value }) => value),
        '合同类型',
      ),
      contract_obj: required(id('合同对象'), '合同对象'),
      start_time: day('开始日期'),
      end_time: day('结束日期'),
      amount: text('合同金额'),
      contract_sn: required(text('合同编号', { max: 60 }), '合同编号'),
      contract_name: text('合同名称', { max: 100 }),
      file_number: text('档案编号'),
      billing_date: day('开单日期'),
      goods_list: jsonRecords(LINE_FIELDS, '商品'),
      subject_matter: text('标的物'),
      bond: text('保证金'),
      liquidated_damages: text('违约金'),
      image: texts('合同图片'),
      photo: texts('附件照片'),
      status: ignored,
    },
    ({ id, type, goods_list, status: _, ...fields }, call) => {
      const { records } = call
      const stored = id ? records.need(Contracts, id) : undefined
      const { contract_sn } = fields
      if (contract_sn !== stored?.contract_sn && records.first(Contracts, { contract_sn })) refuse(`已有编号为${contract_sn}的合同`)
      if (fields.end_time && fields.end_time < fields.start_time) refuse('结束日期不能早于开始日期')
      // A sum may also be agreed in words.
      for (const [name, caption] of Object.entries(SUMS))
        if (readNumber(fields[name as keyof typeof SUMS])! < 0) refuse(`${caption}不能小于0`)
      if (partyName(records, Number(type), fields.contract_obj) === undefined) refuse(`没有找到${PARTY_NAMES[contractType(type)!.party]}`)
      const lines = goods_list.map((line) => readLine(records, line, stored?.goods_list))
      const contract = records.save(
        Contracts,
        id,
        { ...fields, type: Number(type), goods_list: lines },
        { add_time: clock.now(), status: CONTRACT_STATUS.waits },
      )
      call.about(contract.contract_sn)
      const untouched = stored && revisionOf(Contracts, stored) === revisionOf(Contracts, contract)
      if (untouched && stored.status !== CONTRACT_STATUS.plan) return done('没有改动', 1, { id })
      records.change(Contracts, contract.id, { status: CONTRACT_STATUS.waits, audit_note: '' })
      return done('保存成功，等待审核', 1, { id: contract.id })
    },
  ),

  '/api/finance/contract_audit': writing(
    'contracts.review',
    ({ status }) => (status === '2' ? '审核合同' : '拒绝合同'),
    { id: id(), status: oneOf(['2', '-1'], '审核结果'), note: text('拒绝原因') },
    ({ id, status, note }, call) => {
      const contract = call.records.need(Contracts, id)
      if (!UNDECIDED.includes(contract.status)) refuse('该合同已经审核过了')
      call.records.change(Contracts, id, { status: Number(status), audit_note: note })
      call.about(contract.contract_sn)
      return done(status === '2' ? '已同意' : '已拒绝，合同退回计划')
    },
  ),

  '/api/finance/contract_remove': writing(['contracts.write', 'office.write'], '删除合同', { id: id() }, ({ id }, call) => {
    const { status, contract_sn } = call.records.need(Contracts, id)
    if (!isDraft(status)) refuse('已确认的合同不能删除')
    refuseIfInUse(call.records, Contracts, id)
    call.records.remove(Contracts, id)
    call.about(contract_sn)
    return done('删除成功')
  }),
}
