import { AD_POSITIONS, AD_TYPES, type CarouselAd } from '@/contract/storefront'

/** Adverts begin and end on the minute. */
export const toMinute = (time: string) => time.slice(0, 16)

export const advertFacts = ({ start_time, end_time, position_id, media_type }: CarouselAd) => ({
  开始时间: toMinute(start_time),
  结束时间: toMinute(end_time),
  广告位置: AD_POSITIONS[position_id],
  广告类型: AD_TYPES[media_type],
})
