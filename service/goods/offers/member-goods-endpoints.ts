// Goods that members of the web shop offer: looked at, and taken into the catalogue.
import type { MemberGoods } from '@/contract/goods-offers'
import { yuan } from '@/contract/money'
import { done, endpoint, rows, writing } from '@/service/core/endpoints'
import { id, refuse } from '@/service/core/fields'
import { paging } from '@/service/core/paging'
import { setMainPicture } from '../album'
import { addGoods } from '../new-goods'
import { MemberOffers } from './tables'

/**
 * The goods_id of an offer tells whether it was taken into the catalogue: the list turns it into
 * check_status. Auditing sets is_check and leaves goods_id alone.
 */
export default {
  '/api/goods/member_goods': endpoint('goods.read', { page: paging() }, ({ page }, { records }) =>
    rows(
      records.find(MemberOffers, page).map(({ goods_id, shop_price, ...offer }): MemberGoods => ({
        ...offer,
        shop_price: yuan(shop_price),
        check_status: goods_id ? 1 : 0,
      })),
    ),
  ),

  '/api/goods/audit_member_goods': writing('goods.write', '审核会员商品', { id: id() }, (sent, { records }) =>
    records.change(MemberOffers, sent.id, { is_check: 1 }) ? done('审核成功') : refuse('该商品已撤回'),
  ),

  /** The new item stays off sale until its price and stock are settled. */
  '/api/goods/quote_member_goods': writing('goods.write', '引用会员商品', { id: id() }, (sent, { records }) => {
    const offer = records.need(MemberOffers, sent.id, '该商品已撤回')
    // Without this check a second request would make a second goods item from the same offer.
    if (offer.goods_id) refuse('该商品已引用')
    const { goods_name, shop_price, goods_img } = offer
    // Name and price come from the offer, and the other fields from the defaults for new goods.
    const { goods_id } = addGoods(records, { goods_name, shop_price })
    setMainPicture(records, goods_id, goods_img)
    // The link is written back last, as the id exists only once the goods are stored. It bars the
    // offer from being taken again.
    records.change(MemberOffers, sent.id, { goods_id })
    return done('引用成功，商品已加入商品列表')
  }),
}
