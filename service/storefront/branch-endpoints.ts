/*
 * Lists a company's branches, opens new ones and resets the password of a branch's administrator.
 * The `BranchShops` row lies with the company that opened the branch, its current name in the
 * shared `Companies`, and its administrator in the branch's own records, so the handlers move
 * between the three. Opening and resetting demand the owner, beyond the right to write.
 */
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, nameText, refuse, required, text } from '../core/fields'
import { newPassword } from '../core/passwords'
import { isOwner } from '../core/rights'
import { Accounts, Companies } from '../core/session'
import { isTaken } from '../sign-in/companies'
import { endSignIns, provesItself } from '../sign-in/identity'
import { forgetWrong } from '../sign-in/wrong-passwords'
import { openBranch, ownerOf } from './branches'
import { BranchShops } from './tables'

export default {
  // A branch and its administrator can have changed their names since it was opened.
  '/api/shop/sub_list': endpoint('store.read', {}, (_, call) =>
    rows(
      call.records.find(BranchShops).map((branch) => {
        const { supplier_name } = call.records.shared.need(Companies, branch.supplier_id)
        const { user_name, ...owner } = ownerOf(call, branch)
        // `forgets` repeats the two conditions of `sub_password`: the caller is the owner and the
        // administrator has proved no number. Change both places together, or the list will offer
        // a reset that is then refused.
        return { ...branch, supplier_name, user_name, forgets: isOwner(call.account) && !provesItself(owner) }
      }),
    ),
  ),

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
      if (isTaken(call.service.store, supplier_name)) refuse(`已有名为“${supplier_name}”的店铺，请换一个名称`)
      // The account has no phone number: its name alone must tell it from all others at the sign-in.
      if (call.service.store.everywhere().first(Accounts, { any: [{ user_name: { called: user_name } }, { mobile_phone: user_name }] }))
        refuse('该管理员名称已被使用，请换一个')
      // The password is hashed together with the name because `hashFor` also refuses a password
      // that only repeats it, which the field alone could not know.
      openBranch(call, supplier_name, user_name, password.hashFor(user_name))
      call.about(supplier_name)
      return done('开通成功')
    },
  ),

  // Its administrator has no number yet for a code that would set a new one.
  '/api/shop/sub_password': writing('store.write', '重设分店密码', { id: id('分店'), password: newPassword('新密码') }, (sent, call) => {
    if (!isOwner(call.account)) refuse('只有店主可以重设分店密码')
    // The branch is sought among the caller's own records, so an id from another company's list is
    // not found.
    const branch = call.records.need(BranchShops, sent.id)
    const owner = ownerOf(call, branch)
    if (provesItself(owner)) refuse('分店管理员已验证过手机号，请他在登录页点“忘记密码”重设')
    const password = sent.password.hashFor(owner.user_name, owner.mobile_phone)
    // The account belongs to the branch, so the change goes through the records of that company
    // and not through the caller's.
    call.records.of(branch.supplier_id).change(Accounts, owner.user_id, { password })
    endSignIns(call.service, owner)
    forgetWrong(call, owner.user_id)
    call.about(branch.supplier_name)
    return done('密码已重设，请告诉分店管理员')
  }),
}
