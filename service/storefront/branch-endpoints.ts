import { done, endpoint, rows, writing } from '../core/endpoints'
import { nameText, refuse, required, text } from '../core/fields'
import { newPassword } from '../core/passwords'
import { isOwner } from '../core/rights'
import { Accounts, Companies } from '../core/session'
import { openBranch } from './branches'
import { BranchShops } from './tables'

export default {
  // A branch can have changed its name since it was opened.
  '/api/shop/sub_list': endpoint('store.read', {}, (_, { records }) => {
    const nameOf = (supplier_id: number) => records.shared.need(Companies, supplier_id).supplier_name
    return rows(records.find(BranchShops).map((branch) => ({ ...branch, supplier_name: nameOf(branch.supplier_id) })))
  }),

  '/api/shop/open_sub': writing(
    'store.write',
    '开通分店',
    {
      supplier_name: required(nameText('店铺名称', { max: 60 }), '店铺名称'),
      user_name: required(text('管理员名称', { max: 50 }), '管理员名称'),
      password: newPassword(),
    },
    ({ supplier_name, user_name, password }, call) => {
      if (!isOwner(call.account)) refuse('只有店主可以开通分店')
      if (call.records.first(BranchShops, { supplier_name })) refuse('已有同名分店')
      // The account has no phone number: its name alone must tell it from all others at the sign-in.
      if (call.service.store.everywhere().first(Accounts, { any: [{ user_name }, { mobile_phone: user_name }] }))
        refuse('该管理员名称已被使用，请换一个')
      openBranch(call, supplier_name, user_name, password.hash)
      call.about(supplier_name)
      return done('开通成功')
    },
  ),
}
