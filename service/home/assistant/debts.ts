// Who owes whom: of one customer or supplier where the question names one.
import { grouped, yuan } from '@/contract/money'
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

const owes = (who: string, whom: string, fen: number) =>
  fen > 0 ? `${who}欠${whom} **${grouped(yuan(fen))}** 元。` : `${who}不欠${whom}钱。`

/** The debt of whoever the question names; of several whose names fit, of each. Undefined where it names nobody. */
export function debtOfNamed(records: Records, question: string): string | undefined {
  const parts = clauseOf(question).split(DEBT)
  const name = parts.map((part) => part.replace(ENDS, '')).find((part) => part.length > 1)
  if (!name) return
  const customers = records
    .find(Customers, { where: { name: { has: name } }, limit: 5 })
    .map(({ name, arrears }) => owes(name, '我们', arrears))
  const suppliers = records
    .find(Suppliers, { where: { suppliers_name: { has: name } }, limit: 5 })
    .map(({ suppliers_name, arrears }) => owes('我们', suppliers_name, arrears))
  const found = asksWhatWeOwe(question) ? [...suppliers, ...customers] : [...customers, ...suppliers]
  return found.join('\n\n') || `没有找到名称里有“${name}”的客户或供货商。`
}
