/*
 * Places the invoice list and the invoicing page under `finance` in the function tree.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  finance: [
    { name: '发票管理', path: paths.list },
    { name: '开票收票', path: paths.invoicing },
  ],
} satisfies AreaFunctions
