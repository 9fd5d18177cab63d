import { clock } from './clock'
import { isFile, refuse } from './fields'
import { recent } from './recent'
import type { Service } from './service'

/** What a company may send in a day, as the README says. Nobody's pictures fill the disk of all others. */
const MOST = 2 * 1024 ** 3

const sent = recent<number>(86_400_000)

/** Counts the files of a request for their company, or refuses them. */
export function countFiles(service: Service, company: number, body: Record<string, unknown>) {
  const sizes = Object.values(body).flatMap((value) => (isFile(value) ? value.content.length : []))
  if (!sizes.length) return
  const key = `${clock.today()} ${company}`
  const all = sizes.reduce((sum, size) => sum + size, sent.get(service, key) ?? 0)
  if (all > MOST) refuse('贵公司今天上传的文件太多，请明天再试')
  sent.set(service, key, all)
}
