/*
 * Lists, shows, saves and deletes the shop's photos, one row for each picture. Pictures added
 * together share their name and sort number; the list then orders them by id, which keeps them
 * together in the order sent.
 */
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, refuse, text, texts, whole } from '../core/fields'
import { paging } from '../core/paging'
import { ShopPhotos } from './tables'

export default {
  '/api/shop/photo_list': endpoint('store.read', { page: paging() }, ({ page }, { records }) =>
    rows(records.find(ShopPhotos, { order: ['sort', 'id'], ...page })),
  ),

  '/api/shop/photo_info': endpoint('store.read', { id: id() }, ({ id }, { records }) => found(records.need(ShopPhotos, id))),

  /** Without an id each picture becomes a photo. */
  '/api/shop/photo_add_edit': writingOnce(
    'store.write',
    addOrEdit('店铺照片'),
    { id: id(), name: text('名称', { max: 60 }), sort: whole('序号'), image_list: texts('图片') },
    ({ id, image_list, ...sent }, { records }) => {
      // Empty entries go before the count, so an empty text beside one picture still passes as
      // one.
      const pictures = image_list.filter(Boolean)
      if (!pictures.length) refuse('请选择图片')
      // With an id, each turn of the loop below would write to the same row and only the last
      // picture would remain.
      if (id && pictures.length > 1) refuse('只能选择一张图片')
      for (const src of pictures) records.save(ShopPhotos, id, { ...sent, src })
      return done('保存成功')
    },
  ),

  '/api/shop/photo_del': writing('store.write', '删除店铺照片', { id: id() }, ({ id }, { records }) =>
    records.remove(ShopPhotos, id) ? done('删除成功') : refuse('没有找到照片'),
  ),
}
