// What the wholesaler shows of itself. Its pictures are drawn ones, so adverts are added without an upload.
import { AD_TYPE, SHOWING } from '@/contract/storefront'
import { GoodsItems } from '../books/tables/goods'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { COUNTRY, regionsUnder } from '../regions/regions'
import { openBranch } from './branches'
import { CarouselAds } from './tables'

// The branch is opened after the other sample companies.
export const needs = ['storefront', 'sign-in', 'goods/offers']

const { shown, hidden } = SHOWING
/**
 * The province is found by its name, so the `!` relies on the region table spelling it just so.
 */
const shop_province = regionsUnder(COUNTRY).find(({ region_name }) => region_name === '广东省')!.region_id

/**
 * Most records are made through the endpoints, so their checks and defaults apply here too. The
 * order matters: a category must exist before one below it or an article in it.
 */
export function make(sample: Sample) {
  const { ask, records } = sample
  // The present details are sent along first, because `edit_config` writes the whole form: a field
  // left out would not keep its stored value, and a missing shop name would be refused.
  ask('/api/shop/edit_config', {
    ...ask('/api/shop/shop_config'),
    shop_title: '粮油副食一站配齐，当日送达',
    shop_keywords: '粮油 调味品 饮料 批发',
    shop_province,
    shop_city: 440300,
    shop_address: '南山区',
    service_phone: '13800138000',
    shop_notice: '每日16点前下单，市区当天送达。',
    shop_desc: '<p>永顺食品经营粮油副食批发十五年，自有仓库和车队，服务超市、餐饮和单位食堂。</p>',
    shop_logo: goodsPicture('永'),
  })
  // It has no password: nobody signs in there.
  sample.daysAgo(45, 10, () => openBranch(sample, '永顺食品南站店', '南站店长'))

  // Returns the new number, which the child category and the articles need. No sort number is
  // sent, so the categories follow one another by id.
  const category = (cate_name: string, cate_desc: string, status: number, parent_id = 0) =>
    ask('/api/shop/add_edit_cate', { cate_name, cate_desc, status, parent_id }).cate_id
  const news = category('公司动态', '门店和仓库的新消息', shown)
  const delivery = category('配送通知', '线路和时间调整', shown, news)
  const prices = category('行情参考', '粮油价格走势', hidden)
  // Articles get their `add_time` from the clock, so each is added inside `daysAgo` to spread them
  // over the past weeks.
  for (const [days, cate_id, is_open, sign, title, words] of [
    [20, news, shown, '仓', '新冷库投入使用', '新冷库本月启用，冻品和乳品可以与常温商品一车配送。'],
    [6, prices, hidden, '油', '食用油本月行情', '大豆油进价小幅上涨，建议餐饮客户按两周用量备货。'],
    [2, delivery, shown, '送', '城东线路增加下午配送', '城东线路每天下午加开一班，12点前下单即可当天收货。'],
  ] as const)
    sample.daysAgo(days, 9, () =>
      ask('/api/shop/article_add_edit', { title, cate_id, is_open, img_url: goodsPicture(sign), content: `<p>${words}</p>` }),
    )

  // `at` counts from 0, so the three photos are sorted 1, 2 and 3. Each picture is drawn from the
  // first character of the name.
  for (const [at, name] of ['店面', '仓库', '车队'].entries())
    ask('/api/shop/photo_add_edit', { name, sort: at + 1, image_list: [goodsPicture(name[0]!)] })

  // The file has the shape of an upload, a name and its bytes, so it passes through the same
  // storing as a real one.
  for (const [name, is_show, words] of [
    ['仓库收货规范', hidden, '先核对送货单，再清点数量，最后检查生产日期。'],
    ['客户订货指南', shown, '每日16点前下单，市区当天送达。收货时请当面点清。'],
  ] as const)
    ask('/api/Manual/add_edit', { name, is_show, file: { name: `${name}.txt`, content: Buffer.from(words) } })

  // Some goods item must exist by now, which is why `goods/offers` stands among the needs.
  const { goods_id, goods_name } = sample.one(GoodsItems)
  // The period is counted from today, 3 days back to 25 ahead, so both adverts are running
  // whenever the sample is made.
  const period = { start_time: `${clock.inDays(-3)} 08:00:00`, end_time: `${clock.inDays(25)} 22:00:00` }
  records.add(CarouselAds, {
    ...period,
    ad_name: '餐饮备货季',
    ad_link: '/pages/activity',
    ad_code: goodsPicture('惠'),
    media_type: AD_TYPE.plain,
    position_id: 0,
    sort: 1,
  })
  // The goods number is stored as text, like any other link; `ad_info` turns it back into a number
  // to find the item.
  records.add(CarouselAds, {
    ...period,
    ad_name: `${goods_name}热卖`,
    ad_link: String(goods_id),
    ad_code: goodsPicture('热'),
    media_type: AD_TYPE.goods,
    position_id: 3,
    sort: 2,
  })
}
