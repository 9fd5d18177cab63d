// Agents: the people who are named on a money matter as having handled it.
import { clock } from '../core/clock'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, ids, refuse, required, text, whole } from '../core/fields'
import { refuseIfInUse } from '../core/in-use'
import { paging } from '../core/paging'
import { may } from '../core/rights'
import { Accounts } from '../core/session'
import { notAmong } from '../core/store'
import { Agents } from './tables'

export default {
  /** Everybody chooses from it, and is not offered who has left; only finance reads the numbers of identity cards. */
  '/api/finance/agent_list': endpoint('anyone', { page: paging(), is_enabled: text() }, ({ page, is_enabled }, call) => {
    // The match is by name, as an agent holds no account id. An agent who shares a name with an
    // account whose is_enabled is 0 is left out; one who has no account at all stays in the list.
    const where = is_enabled ? { agent_name: notAmong(Accounts, 'user_name', { is_enabled: 0 }) } : {}
    const agents = call.records.find(Agents, { where, ...page })
    // Without the right the rows are copies with an empty agent_info, so the list keeps its shape
    // for both kinds of reader.
    return rows(may(call, 'finance.read') ? agents : agents.map((agent) => ({ ...agent, agent_info: '' })))
  }),

  '/api/finance/agent_add_edit': writing(
    'finance.write',
    ({ agent_id, is_delete }) => `${is_delete ? '删除' : agent_id ? '修改' : '新增'}经办人`,
    {
      agent_id: id(),
      agent_name: text('名称', { max: 50 }),
      agent_info: text('身份证', { max: 50 }),
      agent_phone: text('联系电话', { max: 30 }),
      is_delete: whole(),
    },
    ({ agent_id, is_delete, ...agent }, { records }) => {
      // A deletion comes before the check of the name, since it needs nothing but the id. The
      // check for use has to stand before the removal, or documents could be left naming an agent
      // who is gone.
      if (is_delete) {
        records.need(Agents, agent_id)
        refuseIfInUse(records, Agents, agent_id)
        records.remove(Agents, agent_id)
        return done('删除成功', 0)
      }
      // The field list cannot demand the name, because the same form is sent to delete.
      if (!agent.agent_name) refuse('名称不能为空')
      records.save(Agents, agent_id, agent, { add_time: clock.now() })
      return done(agent_id ? '修改成功' : '添加成功', 0)
    },
  ),

  /** Whoever is an agent already, by name and phone, is left out. */
  '/api/admin/agent_insert_batch': writing(
    'finance.write',
    '导入经办人',
    { admin_list: required(ids('管理员'), '管理员') },
    ({ admin_list }, { records }) => {
      // The set drops repeated ids, so somebody chosen twice is added and counted once. An unknown
      // id stops the import here, before anybody has been added.
      const staff = [...new Set(admin_list)].map((user_id) => records.need(Accounts, user_id, '没有找到管理员'))
      const fresh = staff
        .map(({ user_name, mobile_phone }) => ({ agent_name: user_name, agent_phone: mobile_phone }))
        .filter((agent) => !records.first(Agents, agent))
      if (!fresh.length) refuse('选择的员工都已经是经办人')
      for (const agent of fresh) records.add(Agents, { ...agent, agent_info: '', add_time: clock.now() })
      // With 5 ids of which one is repeated, staff is 4. If 3 of them are fresh, known is 1 and
      // the message names both figures; with known at 0 its second half is dropped.
      const known = staff.length - fresh.length
      return done(`已导入${fresh.length}位经办人${known ? `，另外${known}位已经是经办人` : ''}`, 0)
    },
  ),
}
