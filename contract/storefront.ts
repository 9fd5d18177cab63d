import type { States } from './states'

export const SHOP_STATE = { open: 0, closed: 1 }
export const SHOP_STATES: Record<number, string> = { [SHOP_STATE.open]: '营业中', [SHOP_STATE.closed]: '暂停营业' }

/** Whether the web shop shows a category, an article or a manual. */
export const SHOWING = { hidden: 0, shown: 1 }
export const showingTags = (hidden = '不显示'): States => ({
  [SHOWING.shown]: { name: '显示', tone: 'good' },
  [SHOWING.hidden]: { name: hidden, tone: 'off' },
})
export const showingChoices = (hidden = '不显示') => [
  { value: SHOWING.shown, name: '显示' },
  { value: SHOWING.hidden, name: hidden },
]

export const PRINT_KINDS: Record<string, string> = { 1: '销售单', 2: '采购单', 3: '领料单', 4: '调拨单', 5: '采购退货单', 6: '销售退货单' }
/** A print layout's `chose`. */
export const LAYOUT = { spare: 1, chosen: 2 }

export const AD_POSITIONS: Record<string, string> = { 0: '首页', 1: '精品', 2: '新品', 3: '热卖' }
export const AD_TYPE = { plain: 0, goods: 1 }
export const AD_TYPES: Record<string, string> = { [AD_TYPE.plain]: '普通广告', [AD_TYPE.goods]: '商品广告' }

export interface CarouselAd {
  ad_id: number
  ad_name: string
  /** an address, or the id of the goods that a goods advert leads to */
  ad_link: string
  start_time: string
  end_time: string
  sort: number
  /** the picture's address */
  ad_code: string
  media_type: number
  position_id: number
}

export const MANUAL_UPLOAD_PAGE = '/uploadFile/upload-file.html'
