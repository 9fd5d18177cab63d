/*
 * Fills the finance part of the function tree with fixed links to the area's pages and, under
 * 分类流水, one child for each trading type in the contract's table of names.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { TRADING_TYPE_NAMES } from '@/contract/finance'
import { paths } from './paths'

/**
 * One page serves every type: type 4 gets the classic ledger's path with
 * `?type_method_change_input=4` behind it.
 */
const byType = Object.entries(TRADING_TYPE_NAMES).map(([type, name]) => ({
  name: `${name}流水`,
  path: `${paths.classicLedger}?type_method_change_input=${type}`,
}))

export default {
  finance: [
    { name: '交易明细', path: paths.ledger },
    { name: '备用金明细', path: paths.pettyCash },
    { name: '余额明细', path: paths.balance },
    { name: '账号管理', path: paths.accounts },
    { name: '经办人列表', path: paths.agents },
    { name: '商家充值', path: paths.recharge },
    { name: '分类流水', children: byType },
  ],
} satisfies AreaFunctions
