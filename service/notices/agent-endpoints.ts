/*
 * Lists, shows, saves and deletes the customer service agents of a company. An agent is a stored
 * record tied to a staff account by user_id, and answers add the account's name and the wording of
 * the agent's type. Saving keeps an account from being made an agent twice.
 */
import { type CustomerServiceAgent, SERVICE_KINDS } from '@/contract/notices'
import { addOrEdit, type Call, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { flag, id, oneOf, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { Accounts } from '../core/session'
import { ServiceAgents, type StoredAgent } from './tables'

/**
 * An account that is no longer found leaves the name empty instead of failing the list.
 */
const shown = ({ records }: Call, agent: StoredAgent): CustomerServiceAgent => ({
  ...agent,
  user_name: records.get(Accounts, agent.user_id)?.user_name ?? '',
  type_desc: SERVICE_KINDS[agent.type]!,
})

export default {
  '/api/admin/kefu_list': endpoint('office.read', { page: paging() }, ({ page }, call) =>
    rows(call.records.find(ServiceAgents, page).map((agent) => shown(call, agent))),
  ),

  '/api/admin/kefu_info': endpoint('office.read', { id: id('客服') }, ({ id }, call) =>
    found(shown(call, call.records.need(ServiceAgents, id))),
  ),

  '/api/admin/kefu_add': writingOnce(
    'office.write',
    addOrEdit('客服'),
    {
      id: id('客服'),
      is_online: flag,
      user_id: required(id('管理员'), '管理员'),
      avatar: text('头像'),
      nickname: required(text('名称', { max: 30 }), '名称'),
      type: oneOf(Object.keys(SERVICE_KINDS), '类型'),
    },
    ({ id, ...agent }, { records }) => {
      // For a new agent the lookup below gives undefined, which differs from user_id, so both
      // checks run. An edit that keeps the account skips them.
      const { user_id } = agent
      // An agent whose account has been closed since can still be set offline.
      if (records.get(ServiceAgents, id)?.user_id !== user_id) {
        if (!records.need(Accounts, user_id, '没有找到管理员').is_enabled) refuse('该管理员已停用')
        // This also stops an edit from moving an agent to an account that another agent holds.
        if (records.first(ServiceAgents, { user_id })) refuse('该管理员已经是客服')
      }
      return done('保存成功', 1, { id: records.save(ServiceAgents, id, agent).id })
    },
  ),

  '/api/admin/kefu_del': writing('office.write', '删除客服', { id: id('客服') }, ({ id }, { records }) => {
    // need refuses an unknown id, so a deletion that found nothing is not reported as done.
    records.remove(ServiceAgents, records.need(ServiceAgents, id).id)
    return done('删除成功')
  }),
}
