/*
 * Offers the three promotion lists under `marketing`; `paths` has no leading slash, so each entry
 * adds one.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  marketing: [
    { name: '拼单', path: `/${paths.groupOrders}` },
    { name: '抽奖', path: `/${paths.lotteries}` },
    { name: '赠品活动', path: `/${paths.gifts}` },
  ],
} satisfies AreaFunctions
