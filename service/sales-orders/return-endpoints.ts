import { readReturnLines } from '@/contract/sales-orders'
import { bookingOnce, done, writing } from '../core/endpoints'
import { id, oneOf, text } from '../core/fields'
import { decideReturn, fileReturns } from './returns'
import { LineReturns } from './tables'

export default {
  '/api/order/back_order': bookingOnce(
    'sales.write',
    '申请销售退货',
    { back_list: text('退货商品', { max: 20_000 }), apply_remarke: text('退货原因') },
    (sent, call) => {
      fileReturns(call, readReturnLines(sent.back_list), sent.apply_remarke)
      call.about(call.records.first(LineReturns)!.order_sn)
      return done('退货申请已提交')
    },
  ),

  // The order list agrees with 2 and refuses with 0, finance with 1 and -1.
  '/api/order/confirm_back': writing(
    'sales.review',
    ({ status }) => (status === '2' || status === '1' ? '同意销售退货' : '拒绝销售退货'),
    { id: id('退货'), status: oneOf(['2', '0', '1', '-1'], '审核结果'), note: text('拒绝原因') },
    (sent, call) => {
      const agrees = sent.status === '2' || sent.status === '1'
      const told = decideReturn(call, sent.id, agrees, sent.note)
      return done(agrees ? ['已同意退货', ...told].join('，') : '已拒绝退货')
    },
  ),
}
