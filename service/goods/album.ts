// A goods item's own picture is the first of its album, wherever it is changed.
import { GoodsItems } from '../books/tables/goods'
import type { Records } from '../core/store'
import { GoodsImages } from './tables'

const mainPictures = (records: Records, goods_id: number) =>
  records.find(GoodsImages, { where: { goods_id, goods_attr_id: 0 }, order: ['id'] })

/** To be called after a change of the album. */
export function followAlbum(records: Records, goods_id: number) {
  records.change(GoodsItems, goods_id, { goods_thumb: mainPictures(records, goods_id)[0]?.img_original ?? '' })
}

/** Puts the picture in the place of the first one; without an address the first one goes. */
export function setMainPicture(records: Records, goods_id: number, img_original: string) {
  const first = mainPictures(records, goods_id)[0]
  if ((first?.img_original ?? '') === img_original) return
  if (!img_original) records.remove(GoodsImages, first!.img_id)
  else if (first) records.change(GoodsImages, first.img_id, { img_original })
  else records.add(GoodsImages, { goods_id, goods_attr_id: 0, img_original })
  followAlbum(records, goods_id)
}
