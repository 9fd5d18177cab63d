import { lastMoment } from '@/contract/marketing'
import { yuan } from '@/contract/money'
import { MUSIC, type ThemeActivityRow } from '@/contract/theme-activities'
import { clock } from '../core/clock'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { atLeast, dayAndTime, id, ids, longText, oneOf, price, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { refuseUnknown } from '../core/references'
import type { Records } from '../core/store'
import { checkOrder } from '../marketing/windows'
import { periodFields } from '../promotions/fields'
import { checkRegion, regionFields } from '../regions/fields'
import { Entries, type StoredActivity, ThemeActivities, ThemeActivityCategories } from './tables'

function listed(records: Records, { act_desc: _, ...activity }: StoredActivity): ThemeActivityRow {
  const { act_id, cate_id, limit_number, deadline, end_time } = activity
  const entry_number = records.count(Entries, { act_id })
  const inTime = [deadline, end_time].every((end) => lastMoment(end) >= clock.now())
  return {
    ...activity,
    cate_id: cate_id || '',
    cate_name: records.get(ThemeActivityCategories, cate_id)?.cate_name ?? '',
    entry_fee: yuan(activity.entry_fee),
    entry_number,
    is_open: Number(inTime && (!limit_number || entry_number < limit_number)),
  }
}

export default {
  '/api/theme_activity/ActivityIndex': endpoint('marketing.read', { page: paging(5) }, ({ page }, { records }) =>
    rows(records.find(ThemeActivities, page).map((activity) => listed(records, activity))),
  ),

  '/api/theme_activity/activity_info': endpoint('marketing.read', { act_id: id() }, ({ act_id }, { records }) => {
    const activity = records.need(ThemeActivities, act_id)
    return found({ ...listed(records, activity), act_desc: activity.act_desc })
  }),

  '/api/theme_activity/addEditActivity': writingOnce(
    'marketing.write',
    addOrEdit('主题活动'),
    {
      act_id: id(),
      act_name: required(text('活动名称', { max: 60 }), '活动名称'),
      cate_id: id('活动分类'),
      ...periodFields,
      deadline: dayAndTime('报名截止'),
      limit_number: atLeast(0, whole, '名额'),
      entry_fee: price('报名费'),
      ...regionFields,
      address: text('活动地址'),
      logo: text('活动图片'),
      act_desc: longText('活动详情'),
      hdyy: oneOf(
        MUSIC.map(({ value }) => value),
        '背景音乐',
      ),
    },
    ({ act_id, ...sent }, { records }) => {
      checkRegion(sent)
      checkOrder(sent.start_time, sent.end_time)
      refuseUnknown(records, ThemeActivityCategories, '活动分类', sent.cate_id)
      const taken = records.count(Entries, { act_id })
      if (sent.limit_number && sent.limit_number < taken) refuse(`已有${taken}人报名，名额不能少于${taken}`)
      return done(act_id ? '修改成功' : '添加成功', 1, { act_id: records.save(ThemeActivities, act_id, sent).act_id })
    },
  ),

  /** The sign-ups stay with the original. */
  '/api/theme_activity/copy_act': writingOnce('marketing.write', '复制主题活动', { act_id: id() }, ({ act_id }, { records }) =>
    done('复制成功', 1, { act_id: records.add(ThemeActivities, records.need(ThemeActivities, act_id)).act_id }),
  ),

  '/api/theme_activity/batchDelActivity': writing(
    'marketing.write',
    '删除主题活动',
    { act_id: required(ids('活动'), '活动') },
    (sent, { records }) => {
      for (const act_id of new Set(sent.act_id)) {
        if (records.count(Entries, { act_id })) refuse('该活动已有人报名，不能删除')
        records.remove(ThemeActivities, records.need(ThemeActivities, act_id).act_id)
      }
      return done('删除成功')
    },
  ),
}
