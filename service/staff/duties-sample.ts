/*
 * Fills the sample company with standing duties and three days of logs for three people. It goes
 * through the duty endpoints as each person, so the data passes the same checks as real input.
 */
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'

const duties: Record<string, [name: string, usual: number, note: string][]> = {
  admin: [
    ['审核当天的订单和收款', 14, '两张赊账单退回改价'],
    ['走访重点客户', 2, '福满园酒楼要加订春节用油'],
    ['检查库存和临期商品', 1, '一批酱油下月到期，安排促销'],
  ],
  李想: [
    ['拜访客户', 8, '城东新开两家便利店'],
    ['催收货款', 3, '好邻居答应周五结清'],
  ],
  吴磊: [
    ['拣货发货', 26, '下午加发一车'],
    ['验收入库', 4, '大米破包两袋，已拍照'],
  ],
}

/** Today's log is left for the user to write. */
export function make(sample: Sample) {
  for (const [user_name, own] of Object.entries(duties)) {
    const { ask } = sample.as(user_name)
    // The duties are saved four days back, before the oldest log, and each duty_id of 0 makes a
    // new one.
    sample.daysAgo(4, 9, () =>
      ask('/api/admin/duty_edit', { name: own.map(([name]) => name), duty_id: own.map(() => 0), sort: own.map((_, at) => at + 1) }),
    )
    // These come back ordered by sort, which is the order of own, so the lists below line up.
    const duty_id = ask('/api/admin/duty_info').map(({ id }) => id)
    for (const days of [3, 2, 1])
      sample.daysAgo(days, 18, () =>
        ask('/api/admin/duty_log_add', {
          job_time: clock.today(),
          duty_id,
          today_job: own.map((_, at) => 100 - ((days + at) % 4) * 5),
          number: own.map(([, usual]) => usual + (days % 2)),
          note: own.map(([, , note], at) => (at === days - 1 ? note : '')),
        }),
      )
  }
}
