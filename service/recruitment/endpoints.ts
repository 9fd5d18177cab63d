/*
 * Lists, shows and saves job posts for the office. Both reads pass each stored post through
 * `shown`, which adds the department's present name, so a renamed department shows at once. Saving
 * first reads the form by its field rules, then checks what depends on other data: the department
 * and the order of the dates.
 */
import { EDUCATIONS, POST_STATES, type RecruitmentPost, WORK_TYPES } from '@/contract/recruitment'
import { addOrEdit, type Call, done, endpoint, found, rows, writingOnce } from '../core/endpoints'
import { day, entryOf, id, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { Departments } from '../staff/tables'
import { Posts, type StoredPost } from './tables'

const short = (label: string) => text(label, { max: 100 })
/**
 * The code is the position in the list, counted from 0, so reordering the names would change the
 * meaning of stored posts.
 */
const coded = (names: readonly string[], label: string) => entryOf(Object.fromEntries(names.entries()), label)

/** A post outlives its department. */
function shown({ records }: Call, post: StoredPost): RecruitmentPost {
  // Where the department is gone, the post shows department 0 with an empty name.
  const { id: depart_id = 0, depart_name = '' } = records.get(Departments, post.depart_id) ?? {}
  return { ...post, depart_id, depart_name }
}

export default {
  '/api/admin/recruit_list': endpoint('office.read', { page: paging() }, ({ page }, call) =>
    rows(call.records.find(Posts, { order: ['sort', '-id'], ...page }).map((post) => shown(call, post))),
  ),

  '/api/admin/recruit_info': endpoint('office.read', { id: id('招聘信息') }, ({ id }, call) =>
    found(shown(call, call.records.need(Posts, id))),
  ),

  '/api/admin/recruit_add_edit': writingOnce(
    'office.write',
    addOrEdit('招聘信息'),
    {
      id: id('招聘信息'),
      position: required(short('职位'), '职位'),
      depart_id: id('部门'),
      work_address: short('工作地点'),
      recruit_num: short('招聘人数'),
      work_type: coded(WORK_TYPES, '工作性质'),
      monthly_pay: short('月薪'),
      welfare: text('福利'),
      start_time: day('开始日期'),
      end_time: day('结束日期'),
      recruit_status: text('状态', { max: 10 }),
      education: coded(EDUCATIONS, '学历'),
      major: short('专业'),
      age: short('年龄'),
      working_years: short('工作年限'),
      work_desc: text('职位描述', { max: 5000 }),
      contact_information: short('联系方式'),
      sort: whole('排序'),
    },
    ({ id, work_type = '', education = '', recruit_status, ...post }, { records }) => {
      // Department 0 is allowed and means none.
      if (post.depart_id) records.need(Departments, post.depart_id)
      // A post without an end date is not compared, and one that ends on its first day passes.
      if (post.end_time && post.start_time > post.end_time) refuse('结束日期不能早于开始日期')
      // A post sent without a state gets the first one in the list.
      const saved = records.save(Posts, id, { ...post, work_type, education, recruit_status: recruit_status || POST_STATES[0] })
      return done('保存成功', 1, { id: saved.id })
    },
  ),
}
