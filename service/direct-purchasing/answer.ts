// What the seller's answers to applications and to orders have in common.
import { ANSWER, type SellerAnswer } from '@/contract/direct-purchasing'
import { type Field, oneOf } from '../core/fields'

export const agreeOrRefuse: Field<SellerAnswer> = Object.assign(
  (value: unknown, name: string) => (oneOf(['1', '-1'], '审核结果')(value, name) === '1' ? ANSWER.agreed : ANSWER.refused),
  { choices: ['1', '-1'] },
)

export const answerWord = (status: unknown) => (status === ANSWER.agreed ? '同意' : '拒绝')
