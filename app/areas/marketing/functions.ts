/*
 * Offers the marketing pages to the function tree as captions with paths, each given the leading
 * slash that `paths` leaves out.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  marketing: [
    { name: '拼团', path: `/${paths.groupBuying}` },
    { name: '优惠促销', path: `/${paths.promotions}` },
    { name: '拍卖', path: `/${paths.auctions}` },
    { name: '预售', path: `/${paths.preSales}` },
    { name: '秒杀', path: `/${paths.flashSales}` },
    { name: '红包', path: `/${paths.redEnvelopes}` },
  ],
} satisfies AreaFunctions
