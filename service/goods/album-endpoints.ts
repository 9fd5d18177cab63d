// The pictures of a goods item and of its specifications.
import { GoodsItems, Variants } from '../books/tables/goods'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, refuse, required, texts } from '../core/fields'
import { followAlbum } from './album'
import { GoodsImages } from './tables'

export default {
  '/api/goods/goods_img': endpoint('goods.read', { goods_id: id(), goods_attr_id: id() }, (where, { records }) =>
    rows(records.find(GoodsImages, { where, order: ['id'] }).map(({ img_id, img_original }) => ({ img_id, img_original }))),
  ),

  /** Pictures that are there already are not added again: a save may be repeated after a lost reply. */
  '/api/goods/upload_goods_img': writing(
    'goods.write',
    '上传商品图片',
    { goods_id: id(), goods_attr_id: id(), img: required(texts('图片'), '图片') },
    ({ goods_id, goods_attr_id, img }, { records }) => {
      // Stops the upload for goods that do not exist, before any picture is written.
      records.need(GoodsItems, goods_id)
      if (goods_attr_id && records.get(Variants, goods_attr_id)?.goods_id !== goods_id) refuse('没有找到规格')
      // Looks only at the same album, so a picture of the goods can also be added to a
      // specification.
      const stored = records.find(GoodsImages, { where: { goods_id, goods_attr_id } }).map((each) => each.img_original)
      // The set drops repeats within one request: with a stored, sending a, b, b adds b once.
      for (const img_original of new Set(img))
        if (!stored.includes(img_original)) records.add(GoodsImages, { goods_id, goods_attr_id, img_original })
      // The goods' own picture follows album 0 alone, so pictures of a specification leave it as
      // it is.
      if (!goods_attr_id) followAlbum(records, goods_id)
      return done('上传成功')
    },
  ),

  '/api/goods/del_goods_img': writing(
    'goods.write',
    '删除商品图片',
    { goods_id: id(), img_id: id() },
    ({ goods_id, img_id }, { records }) => {
      // Read before the removal, since the checks and the choice below need its goods and
      // specification.
      const picture = records.get(GoodsImages, img_id)
      // A picture that is already gone is not refused, so a repeated deletion also answers with
      // success.
      if (picture && picture.goods_id !== goods_id) refuse('图片不属于该商品')
      records.remove(GoodsImages, img_id)
      if (!picture?.goods_attr_id) followAlbum(records, goods_id)
      return done('删除成功')
    },
  ),
}
