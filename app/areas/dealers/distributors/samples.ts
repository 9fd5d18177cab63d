// The service keeps no distributors. These screens show what keeping them would look like; each starts from its own copy.

export interface Person {
  member_id: string
  name: string
  phone_number: string
  subordinate_member: string
}

export const HEAD = '/static/qorvat-supplier/static/head.png'

/**
 * `at` counts from zero: 0 gives HY1001 and a phone number ending in 1. Positions up to 8 add a
 * single digit, which keeps the phone number at eleven.
 */
const person = (at: number, name: string, subordinate_member: string): Person => ({
  member_id: `HY${1001 + at}`,
  name,
  phone_number: `1380000000${at + 1}`,
  subordinate_member,
})

export const distributors = () => [
  { ...person(0, '张小梅', '0'), number_of_order: '0', total_revenue: '￥0.00', group_name: '未分组' },
  { ...person(1, '李建军', '10'), number_of_order: '10', total_revenue: '￥1000.00', group_name: '社区团长' },
  { ...person(2, '王丽', '1'), number_of_order: '1', total_revenue: '￥10.00', group_name: '门店导购' },
]

/**
 * Positions start at 3, after the three distributors, so the numbers run from HY1004 to HY1009
 * without a clash. `refused` goes by the place in this list: the last two, at 4 and 5.
 */
export const applications = () =>
  ['赵敏', '孙浩', '周倩', '吴刚', '郑洁', '冯涛'].map((name, at) => ({ ...person(at + 3, name, '0'), refused: at > 3 }))

/**
 * The numbers are counted from the sample distributors, giving 1, 1, 1 and 0.
 */
export const groups = () =>
  ['未分组', '社区团长', '门店导购', '餐饮渠道'].map((group_name) => ({
    group_name,
    number: distributors().filter((each) => each.group_name === group_name).length,
  }))

export const factsOf = ({ member_id, name, phone_number, subordinate_member }: Person) => ({
  会员: member_id,
  姓名: name,
  手机: phone_number,
  下级会员: subordinate_member,
})
