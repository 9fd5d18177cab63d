import type { AreaFunctions } from '@/app/shell/function-tree'
import { TRADING_TYPE_NAMES } from '@/contract/finance'
import { paths } from './paths'

const byType = Object.entries(TRADING_TYPE_NAMES).map(([type, name]) => ({
  name: `${name}流水`,
  path: `${paths.classicLedger}?type_method_change_input=${type}`,
}))

export default {
  finance: [
    { name: '交易明细', path: paths.ledger },
    { name: '分类流水', children: byType },
  ],
} satisfies AreaFunctions
