import { FEE_TAGS, type ThemeActivityEntry } from '@/contract/theme-activities'
import { clock } from '../core/clock'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, oneOf, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { Entries, type StoredEntry, ThemeActivities } from './tables'

const shown = (entry: StoredEntry): ThemeActivityEntry => ({ ...entry, pay_desc: FEE_TAGS[entry.is_payed]!.name })

export default {
  '/api/theme_activity/entryList': endpoint('marketing.read', { act_id: id(), page: paging() }, ({ act_id, page }, { records }) =>
    rows(records.find(Entries, { where: { act_id }, ...page }).map(shown)),
  ),

  '/api/theme_activity/entry_info': endpoint('marketing.read', { id: id() }, ({ id }, { records }) =>
    found(shown(records.need(Entries, id))),
  ),

  /** The deadline does not bind the staff, who also note down those that come on the day. */
  '/api/theme_activity/add_entry': writingOnce(
    'marketing.write',
    addOrEdit('活动报名'),
    {
      id: id(),
      act_id: id(),
      user_name: required(text('姓名', { max: 60 }), '姓名'),
      mobile: text('手机号', { max: 20 }),
      is_payed: oneOf(['', '0', '1'], '交费状态'),
    },
    ({ id, is_payed, ...sent }, { records }) => {
      const { act_id, limit_number } = records.need(ThemeActivities, sent.act_id)
      if (id && records.need(Entries, id).act_id !== act_id) refuse('没有找到报名记录')
      if (!id && limit_number && records.count(Entries, { act_id }) >= limit_number) refuse('报名人数已满')
      const entry = records.save(Entries, id, { ...sent, is_payed: Number(is_payed) }, { add_time: clock.now() })
      return done(id ? '修改成功' : '报名成功', 1, { id: entry.id })
    },
  ),

  '/api/theme_activity/del_entry': writing('marketing.write', '删除活动报名', { id: id() }, ({ id }, { records }) => {
    records.remove(Entries, records.need(Entries, id).id)
    return done('删除成功')
  }),
}
