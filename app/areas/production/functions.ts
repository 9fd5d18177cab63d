/*
 * Offers one entry under `stock`, which leads to the production review screen.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default { stock: [{ name: '生产审核', path: paths.review }] } satisfies AreaFunctions
