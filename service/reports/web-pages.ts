// A customer's sales of a period, as a page to look at and to keep.
import { BILL_KINDS, SELLING } from '@/contract/books'
import { grouped, moneyText, plainNumber, pricePerPiece, sumOf, yuan } from '@/contract/money'
import { Customers } from '../books/tables/parties'
import { TradeLines } from '../books/tables/trade'
import { dayAndTime, id, refuse } from '../core/fields'
import { htmlPage, markup } from '../core/html'
import { readOnce } from '../core/read-once'
import { webPage } from '../core/web-pages'
import { goodsOf, READ, upToToday } from './sales'

/**
 * Exactly 10,000 lines are refused below too, since it cannot be told then whether more follow,
 * and a shortened list would give a wrong total.
 */
const MOST_LINES = 10_000

const STYLE = markup`<style>table{width:100%;margin-top:12px;border-collapse:collapse;font-size:13px;line-height:1.5}
th,td{padding:6px 4px;border-bottom:1px solid #e9edf1;text-align:left}th[colspan]{background:#f3f5f7;font-weight:400}
tr>:not(:first-child){text-align:right;white-space:nowrap}tfoot{font-weight:600}</style>`

const shown = (fen: number) => moneyText(yuan(fen))

export default {
  '/api/report/export_sale': webPage(
    READ,
    { customer_id: id('客户'), start_time: dayAndTime('开始时间'), end_time: dayAndTime('结束时间') },
    ({ customer_id, start_time, end_time }, { records }) => {
      const { name } = records.need(Customers, customer_id)
      // Some documents bear a day without a time.
      const date = upToToday(start_time.replace(' 00:00:00', ''), end_time)
      // An end with a time, such as 12:30:00, can close the range within its day. An end ahead of
      // today is not smaller than `date.to`, which then stays.
      if (end_time.includes(' ') && end_time < date.to) date.to = end_time
      const all = records.find(TradeLines, {
        where: { party_id: customer_id, kind: SELLING, date },
        order: ['date', 'id'],
        limit: MOST_LINES,
      })
      if (all.length === MOST_LINES) refuse('这段时间的记录太多，请缩短时间范围')
      // Both the line that undoes and the one undone are left off the page. If the undoing line
      // lies outside the period, the other one stays.
      const undone = new Set(all.map((line) => line.undoes))
      // A line with neither quantity nor amount says what the goods cost.
      const lines = all.filter((line) => !line.undoes && !undone.has(line.id) && (line.quantity || line.amount))

      const goodsNamed = readOnce((goods_attr: number) => Object.values(goodsOf(records, goods_attr)).join(' '))
      const body = lines.map(({ head, bill_kind, bill_sn, date, goods_attr, quantity, amount }) => {
        const goods = goods_attr ? goodsNamed(goods_attr) : '运费及其他'
        // No price can be worked out without a quantity; two empty cells keep the amount in the
        // fourth column.
        const figures = quantity ? [plainNumber(quantity), grouped(pricePerPiece(amount, quantity))] : ['', '']
        return markup`${head ? markup`<tr><th colspan="4">${date.slice(0, 10)} ${BILL_KINDS[bill_kind].name} ${bill_sn}</th></tr>` : ''}
<tr>${[goods, ...figures, shown(amount)].map((cell) => markup`<td>${cell}</td>`)}</tr>`
      })
      // Adds the lines that are shown, in fen, so the foot agrees with the rows above.
      const total = shown(sumOf(lines, (line) => line.amount))
      const table = markup`<table><thead><tr><th>商品</th><th>数量</th><th>单价</th><th>金额</th></tr></thead><tbody>${body}</tbody>
<tfoot><tr><td colspan="3">合计</td><td>${total}</td></tr></tfoot></table>`
      // Names `date.to` rather than the end asked for, which may have been cut to today. The file
      // name takes the first ten characters, the day, and so has no colons from the time.
      return {
        page: htmlPage(`${name}销售报告`, [
          STYLE,
          markup`<p>${start_time.slice(0, 16)} 至 ${date.to.slice(0, 16)}</p>`,
          lines.length ? table : markup`<p>这段时间没有销售记录</p>`,
        ]),
        fileName: `${name}销售报告${start_time.slice(0, 10)}至${date.to.slice(0, 10)}.html`,
      }
    },
  ),
}
