import { toFen, yuan } from '@/contract/money'
import { type Lottery, PRIZE_TYPE } from '@/contract/promotions'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { atLeast, flag, id, jsonRecords, number, oneOf, refuse, required, text, type Values, whole } from '../core/fields'
import { paging } from '../core/paging'
import { Lotteries } from './tables'

const PRIZE = {
  id: id('奖项'),
  prize_name: text('奖项名称', { max: 60 }),
  chance: atLeast(0, number, '中奖概率'),
  sort: whole('排序'),
  prize_type: oneOf([...Object.values(PRIZE_TYPE), '0'], '奖励类型'),
  prize_val: number('奖励数值'),
}

function prizeValue({ prize_type, prize_val }: Values<typeof PRIZE>) {
  if (prize_val === undefined) return ''
  if (prize_val < 0) refuse('奖励数值不能小于0')
  if (prize_type === PRIZE_TYPE.points && !Number.isInteger(prize_val)) refuse('奖励积分必须是整数')
  return String(prize_type === PRIZE_TYPE.balance ? Number(yuan(toFen(prize_val))) : prize_val)
}

export default {
  '/api/activity/prize_list': endpoint('marketing.read', { page: paging(), key: text('关键字') }, ({ page, key }, { records }) =>
    rows<Lottery>(records.find(Lotteries, { where: { title: { has: key } }, ...page })),
  ),

  '/api/activity/prize_info': endpoint('marketing.read', { id: id() }, ({ id }, { records }) =>
    found<Lottery>(records.need(Lotteries, id)),
  ),

  /** The tiers that are sent replace the stored ones; those that stay keep their ids. */
  '/api/activity/prize_save': writingOnce(
    'marketing.write',
    addOrEdit('抽奖活动'),
    {
      id: id(),
      title: text('活动名称', { max: 60 }),
      pay_points: atLeast(0, whole, '每次扣除会员积分'),
      day_num: atLeast(0, whole, '每人每天抽奖次数'),
      open: oneOf(['', '0', '1'], '状态'),
      desc: text('活动说明'),
      prize_list: required(jsonRecords(PRIZE, '奖项'), '奖项'),
    },
    ({ id, open, prize_list: tiers, ...sent }, { records }) => {
      const stored = id ? records.need(Lotteries, id) : undefined
      const unclaimed = new Set(stored?.prize_list.map((tier) => tier.id))
      let last_prize_id = stored?.last_prize_id ?? 0
      const prize_list = tiers.map((tier) => {
        if (tier.id && !unclaimed.delete(tier.id)) refuse('奖项已被修改，请返回上一页再进来')
        return { ...tier, id: tier.id || ++last_prize_id, prize_val: prizeValue(tier) }
      })
      const lottery = records.save(Lotteries, id, { ...sent, open: Number(open), prize_list, last_prize_id }, { sum: 0 })
      return done(id ? '修改成功' : '添加成功', 1, { id: lottery.id })
    },
  ),

  '/api/activity/prize_edit_field': writing(
    'marketing.write',
    ({ value }) => (value ? '开启抽奖活动' : '关闭抽奖活动'),
    { id: id(), field: oneOf(['open'], '字段'), value: flag },
    ({ id, value }, { records }) => {
      records.change(Lotteries, records.need(Lotteries, id).id, { open: value })
      return done(value ? '已开启' : '已关闭')
    },
  ),

  '/api/activity/prize_del': writing('marketing.write', '删除抽奖活动', { id: id() }, ({ id }, { records }) => {
    records.remove(Lotteries, records.need(Lotteries, id).id)
    return done('删除成功')
  }),
}
