/*
 * Serves the department list to anyone and lets holders of staff.write add, rename and delete
 * departments and move people between them. Adding and renaming both go through save, which keeps
 * names unique, and the two transfer endpoints both end in move. People belong to a department
 * only through the depart_id of their account, so a department has to be emptied by a transfer
 * before it can be deleted.
 */
import type { DepartmentRow } from '@/contract/staff'
import { type Call, done, endpoint, found, writing, writingOnce } from '../core/endpoints'
import { id, ids, refuse, required, text } from '../core/fields'
import { Accounts } from '../core/session'
import { accountInReach } from './reach'
import { Departments } from './tables'

const depart_name = required(text('部门名称', { max: 30 }), '部门名称')

/**
 * An id of 0 adds a department, another id renames that one. The row itself is left out of the
 * count, so department 3 can be saved again under the name it already has.
 */
function save({ records }: Call, id: number, depart_name: string) {
  if (records.count(Departments, { depart_name, id: { not: id } })) refuse(`部门“${depart_name}”已存在`)
  return { id: records.save(Departments, id, { depart_name }).id }
}

function move(call: Call, people: number[], to_id: number) {
  // The target is looked up before the first account changes, so that nobody ends up in a
  // department that does not exist.
  call.records.need(Departments, to_id)
  if (!people.length) refuse('没有要转移的人员')
  for (const user_id of people) call.records.change(Accounts, accountInReach(call, user_id).user_id, { depart_id: to_id })
  return done('转移成功')
}

export default {
  '/api/admin/depart_list': endpoint('anyone', {}, (_, { records }) => {
    const accounts = records.find(Accounts, { order: ['id'] })
    return found(
      records.find(Departments, { order: ['id'] }).map((department): DepartmentRow => {
        // Disabled accounts are listed and counted too, with is_enabled to tell them apart: two
        // active people and one disabled give an admin_num of 3.
        const admin_list = accounts
          .filter(({ depart_id }) => depart_id === department.id)
          .map(({ user_id, user_name, is_enabled }) => ({ user_id, user_name, is_enabled }))
        return { ...department, admin_num: admin_list.length, admin_list }
      }),
    )
  }),

  '/api/admin/depart_add': writingOnce('staff.write', '新增部门', { depart_name }, ({ depart_name }, call) =>
    done('添加成功', 1, save(call, 0, depart_name)),
  ),

  '/api/admin/depart_edit': writing('staff.write', '修改部门', { id: required(id('部门'), '部门'), depart_name }, (sent, call) =>
    done('修改成功', 1, save(call, sent.id, sent.depart_name)),
  ),

  '/api/admin/depart_del': writing('staff.write', '删除部门', { id: id('部门') }, ({ id }, { records }) => {
    records.need(Departments, id)
    // Disabled accounts count as well, so they also have to be moved before the department can go.
    const staff = records.count(Accounts, { depart_id: id })
    if (staff) refuse(`该部门还有${staff}位员工，请先转移`)
    records.remove(Departments, id)
    return done('删除成功')
  }),

  '/api/admin/depart_one_trun': writing(
    'staff.write',
    '转移员工',
    { user_id: ids('员工'), to_id: id('部门') },
    ({ user_id, to_id }, call) => {
      call.about(user_id.join(','))
      return move(call, user_id, to_id)
    },
  ),

  '/api/admin/depart_trun': writing('staff.write', '转移部门全部员工', { id: id('部门'), to_id: id('部门') }, ({ id, to_id }, call) => {
    call.about(call.records.need(Departments, id).depart_name)
    const staff = call.records.find(Accounts, { where: { depart_id: id } })
    return move(
      call,
      staff.map(({ user_id }) => user_id),
      to_id,
    )
  }),
}
