// The bank accounts and payment codes to which suppliers are paid.
import { toFen, yuan } from '@/contract/money'
import { Suppliers } from '../books/tables/parties'
import { addOrEdit, done, endpoint, found, rows, writingOnce } from '../core/endpoints'
import { id, ignored, number, refuse, text, texts } from '../core/fields'
import { SupplierAccounts } from './tables'

export default {
  // Whoever asks for a payment chooses the payee's account here.
  '/api/suppliers/account_list': endpoint('anyone', { suppliers_id: id('供货商') }, ({ suppliers_id }, { records }) =>
    rows(records.find(SupplierAccounts, { where: { suppliers_id }, order: ['id'] })),
  ),

  '/api/suppliers/account_info': endpoint(
    ['purchasing.read', 'finance.read'],
    { bankaccount_id: id('银行账号') },
    ({ bankaccount_id }, { records }) => found(records.need(SupplierAccounts, bankaccount_id)),
  ),

  // An id with neither holder nor number deletes the account: a save always has both.
  '/api/suppliers/add_edit_account': writingOnce(
    ['purchasing.write', 'finance.write'],
    addOrEdit('供货商银行账号'),
    {
      bankaccount_id: id('银行账号'),
      suppliers_id: id('供货商'),
      account: text('开户单位', { max: 60 }),
      account_number: text('账号', { max: 60 }),
      bname: text('开户银行', { max: 60 }),
      bname2: text('行号', { max: 30 }),
      balance: number('余额'),
      wechat: texts('微信二维码'),
      alipay: texts('支付宝二维码'),
      is_delete: ignored,
      is_open: ignored,
    },
    ({ bankaccount_id, balance, is_delete: _, is_open: __, ...sent }, { records, about }) => {
      const stored = bankaccount_id ? records.need(SupplierAccounts, bankaccount_id) : undefined
      const { suppliers_id, suppliers_name } = records.need(Suppliers, stored?.suppliers_id ?? sent.suppliers_id)
      const called = `${suppliers_name} 尾号${(sent.account_number || stored?.account_number || '').slice(-4)}`
      if (sent.suppliers_id && sent.suppliers_id !== suppliers_id) refuse('这不是该供货商的银行账号')
      if (stored && !sent.account && !sent.account_number) {
        records.remove(SupplierAccounts, bankaccount_id)
        about(called, '删除供货商银行账号')
        return done('删除成功', 1, { bankaccount_id })
      }
      if (!sent.account || !sent.account_number) refuse('请填写开户单位和账号')
      const fields = { ...sent, suppliers_id, balance: balance === undefined ? '' : yuan(toFen(balance)) }
      const saved = records.save(SupplierAccounts, bankaccount_id, fields)
      about(called)
      return done(stored ? '修改成功' : '添加成功', 1, { bankaccount_id: saved.bankaccount_id })
    },
  ),
}
