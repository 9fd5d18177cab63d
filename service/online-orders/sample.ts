import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { OrderComments } from './tables'

const comments: [user_name: string, desc: number, server: number, send: number, shippingr: number, is_comment: number][] = [
  ['林小姐', 5, 5, 4, 4, 1],
  ['老街坊火锅', 4, 5, 5, 5, 1],
  ['阿珍早餐', 3, 4, 2, 2, 0],
  ['周先生', 5, 5, 5, 5, 1],
  ['蓝天幼儿园', 5, 4, 5, 4, 1],
]

export function make(sample: Sample) {
  for (const [at, [user_name, desc, server, send, shippingr, is_comment]] of comments.entries()) {
    sample.daysAgo(comments.length - at, 19, () =>
      sample.records.add(OrderComments, {
        order_sn: `WS${clock.today().replaceAll('-', '')}-0001`,
        user_name,
        add_time: clock.now(),
        all_avg: ((desc + server + send + shippingr) / 4).toFixed(1),
        desc,
        server,
        send,
        shippingr,
        is_comment,
      }),
    )
  }
}
