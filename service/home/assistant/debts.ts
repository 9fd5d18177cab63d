// Who owes whom: of one customer or supplier where the question names one.
import { grouped, yuan } from '@/contract/money'
import { debtsOf } from '@/service/books/standing'
import { Customers, Suppliers } from '@/service/books/tables/parties'
import type { Records } from '@/service/core/store'

/** What surrounds the name in such a question. */
const AROUND =
  '我们|咱们|公司|客户|供应商|供货商|别人|人家|大家|所有|全部|一共|总共|现在|目前|今天|本月|这个?月|上个?月|新增|多少|哪些|哪个|帮我|看|查一?下?|请问?|告诉|[我你他谁还都的了是有几款账钱元块吗呢啊：:\\s]'
const ENDS = new RegExp(`^(${AROUND})+|(${AROUND})+$`, 'g')

export const DEBT = /欠|应收|应付|赊/
const clauseOf = (question: string) => question.split(/[，。？！；,?!;]/).find((clause) => DEBT.test(clause)) ?? ''

/** "我们还欠别人多少" asks what the company owes, "谁欠我们钱" what it is owed. */
export const asksWhatWeOwe = (question: string) =>
  /应付|欠(供|别人|人家)|(我们?|咱们?)[^客谁]*欠(?!我|咱)|^(还|一共|总共)?欠(?!款|账|我|咱)/.test(clauseOf(question))

const amount = (fen: number) => `**${grouped(yuan(fen))}** 元`

/** With the money that waits to be used: what was paid too much, and what was filed as paid ahead. */
function owes(who: string, whom: string, fen: number, [called, advance = 0]: [called: string, advance?: number]) {
  const debt = fen > 0 ? `${who}欠${whom} ${amount(fen)}` : `${who}不欠${whom}钱`
  return [debt, fen < 0 && `余款 ${amount(-fen)}`, advance && `${called} ${amount(advance)}`].filter(Boolean).join('，') + '。'
}

/** The debt of whoever the question names; of several whose names fit, of each. Undefined where it names nobody. */
export function debtOfNamed(records: Records, question: string): string | undefined {
  const parts = clauseOf(question).split(DEBT)
  const name = parts.map((part) => part.replace(ENDS, '')).find((part) => part.length > 1)
  if (!name) return
  const owed = debtsOf(records, 'customer')
  const customers = records
    .find(Customers, { where: { name: { has: name } }, limit: 5 })
    .map(({ customer_id, name, arrears, advance }) => owes(name, '我们', owed(customer_id, arrears), ['预收', advance]))
  const suppliers = records
    .find(Suppliers, { where: { suppliers_name: { has: name } }, limit: 5 })
    .map(({ suppliers_name, arrears, advance }) => owes('我们', suppliers_name, arrears, ['预付', advance]))
  const found = asksWhatWeOwe(question) ? [...suppliers, ...customers] : [...customers, ...suppliers]
  return found.join('\n\n') || `没有找到名称里有“${name}”的客户或供货商。`
}
