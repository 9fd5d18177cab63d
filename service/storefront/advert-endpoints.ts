/*
 * Lists, shows, saves and deletes carousel adverts. An advert's `ad_link` is plain text unless its
 * media type is goods; then it holds the number of a goods item. Saving demands that this item
 * exists, and the detail call looks it up again to add its name and picture to the answer.
 */
import { AD_POSITIONS, AD_TYPE, AD_TYPES } from '@/contract/storefront'
import { GoodsItems } from '../books/tables/goods'
import { addOrEdit, done, endpoint, found, writing, writingOnce } from '../core/endpoints'
import { dayAndTime, file, id, numberIn, refuse, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { CarouselAds } from './tables'

export default {
  // Its readers take every status but 1 for a failure, also on an empty page.
  '/api/supplier/ad_list': endpoint('store.read', { page: paging() }, ({ page }, { records }) =>
    found(records.find(CarouselAds, { order: ['sort', '-id'], ...page })),
  ),

  '/api/supplier/ad_info': endpoint('store.read', { ad_id: id() }, ({ ad_id }, { records }) => {
    const advert = records.need(CarouselAds, ad_id)
    // The item is looked up with `get`, since it may be gone by now; name and picture are then
    // empty texts and the advert still opens.
    const goods = advert.media_type === AD_TYPE.goods ? records.get(GoodsItems, Number(advert.ad_link)) : undefined
    return found({ ...advert, goods_name: goods?.goods_name ?? '', goods_img: goods?.goods_thumb ?? '' })
  }),

  /** An edit without a file keeps the stored picture, whatever the text `ad_code` says. */
  '/api/supplier/ad_add_edit': writingOnce(
    'store.write',
    addOrEdit('轮播广告'),
    {
      ad_id: id(),
      ad_name: text('广告名称', { max: 60 }),
      ad_link: text('广告链接'),
      start_time: dayAndTime('开始时间'),
      end_time: dayAndTime('结束时间'),
      sort: whole('排序'),
      ad_code: file,
      media_type: numberIn(AD_TYPES, '广告类型'),
      position_id: numberIn(AD_POSITIONS, '广告位置'),
    },
    ({ ad_id, ad_code: picture, ...sent }, { records, service }) => {
      const before = ad_id ? records.need(CarouselAds, ad_id) : undefined
      if (sent.end_time && sent.start_time > sent.end_time) refuse('开始不能大于结束')
      if (sent.media_type === AD_TYPE.goods) records.need(GoodsItems, id('广告链接商品')(sent.ad_link, 'ad_link'))
      // This follows the checks, so a refused request stores no picture. A new advert without a
      // file is turned down by `keep` itself.
      const ad_code = before && !picture ? before.ad_code : service.pictures.keep(picture)
      // Success is status 0 here, where `ad_del` answers with the default of `done`.
      return done('保存成功', 0, { ad_id: records.save(CarouselAds, ad_id, { ...sent, ad_code }).ad_id })
    },
  ),

  '/api/supplier/ad_del': writing('store.write', '删除轮播广告', { ad_id: id() }, ({ ad_id }, { records }) =>
    records.remove(CarouselAds, ad_id) ? done('删除成功') : refuse('没有找到广告'),
  ),
}
