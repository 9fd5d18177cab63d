// What differs between opening payables and opening receivables.
import { paths } from '../paths'

export const SIDES = {
  supplier: {
    title: '期初应付款',
    meaning: '启用系统前欠供货商的钱',
    credit: '已付订金或多付了钱时，金额填负数',
    form: paths.addPayable,
    list: '/api/beginning/beginning_pay_list',
    audit: '/api/beginning/beginning_pay_audit',
    party: { label: '供货商', placeholder: '点击选择供货商' },
    unchosen: '还没选供货商呢~',
  },
  customer: {
    title: '期初应收款',
    meaning: '启用系统前客户欠的钱',
    credit: '客户有余款或订金时，金额填负数',
    form: paths.addReceivable,
    list: '/api/beginning/beginning_receivable_list',
    audit: '/api/beginning/beginning_receivable_audit',
    party: { label: '指定客户', placeholder: '点击选择客户' },
    unchosen: '还没选客户呢~',
  },
} as const
