// The pages of each kind of activity, and what its cards show.
import type { Facts } from '@/app/controls/card/facts'
import type { Activity, ActivityKind, ActivityWith, AuctionRow, FlashSaleTerms } from '@/contract/marketing'
import type { GroupBuyRow, PreSaleRow, PromotionRow } from '@/contract/marketing'
import { money } from '@/contract/money'
import { paths } from '../paths'

interface Card {
  caption?: string
  amount?: string
  /** the price without the activity, struck through */
  before?: string
  facts?: Facts
}

interface Kind {
  name: string
  list: string
  add: string
  edit: string
  /** it can be ended before it has begun */
  endsEarly?: boolean
  card(row: Activity): Card
}

/** The goods' own price: with several specifications it is that of the cheapest. */
const from = ({ more_prices }: Activity, price: unknown) => `${money(price)}${more_prices ? ' 起' : ''}`

/** A price may have been left open. */
const priced = (caption: string, price: unknown) => ({ caption, amount: money(price) || '未设置' })

export const KINDS: Record<ActivityKind, Kind> = {
  groupbuy: {
    name: '拼团',
    list: paths.groupBuying,
    add: paths.addGroupBuy,
    edit: paths.editGroupBuy,
    card: (row: GroupBuyRow) => ({ ...priced('秒杀价', row.ext_info), before: from(row, row.goods_price) }),
  },
  seckill: {
    name: '秒杀',
    list: paths.flashSales,
    add: paths.addFlashSale,
    edit: paths.editFlashSale,
    card: (row: ActivityWith<FlashSaleTerms>) => ({ ...priced('秒杀价', row.ext_info?.price), before: from(row, row.goods_price) }),
  },
  presale: {
    name: '预售',
    list: paths.preSales,
    add: paths.addPreSale,
    edit: paths.editPreSale,
    endsEarly: true,
    card: ({ now_price, ext_info }: PreSaleRow) => ({
      ...priced('当前价', now_price),
      facts: { 定金: money(ext_info?.deposit), 预定数量: ext_info?.restrict_amount },
    }),
  },
  auction: {
    name: '拍卖',
    list: paths.auctions,
    add: paths.addAuction,
    edit: paths.editAuction,
    endsEarly: true,
    card: ({ pai_price }: AuctionRow) => ({ ...priced('当前价', pai_price.price), facts: { 参与人数: pai_price.num } }),
  },
  Favourable: {
    name: '优惠促销',
    list: paths.promotions,
    add: paths.addPromotion,
    edit: paths.editPromotion,
    card(row: PromotionRow) {
      const { now_price, goods_price } = row
      if (now_price === null || now_price === undefined) return {}
      return String(now_price).includes('折')
        ? { caption: '限时折扣', amount: now_price }
        : { caption: '活动价', amount: from(row, now_price), before: from(row, goods_price) }
    },
  },
}
