/*
 * Serves the shop's articles and the tree of categories they are filed under. Categories point
 * upwards through `parent_id`, with 0 at the top, and are listed by walking down from there.
 * Saving a category guards the tree against rings, and saving an article checks its category.
 * Article lists leave out the content, which only the detail call returns.
 */
import { showingTags } from '@/contract/storefront'
import { clock } from '../core/clock'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, longText, numberIn, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { refuseUnknown } from '../core/references'
import { ArticleCategories, type ArticleCategory, ShopArticles } from './tables'

/**
 * One field serves both the `status` of a category and the `is_open` of an article.
 */
const shown = numberIn(showingTags(), '是否显示')

/** Each category is followed by those below it. */
const inTreeOrder = (
  all: ArticleCategory[],
  parent?: ArticleCategory,
  depth = 0,
): (ArticleCategory & { parent_name: string; depth: number })[] =>
  all
    .filter(({ parent_id }) => parent_id === (parent?.cate_id ?? 0))
    .flatMap((each) => [{ ...each, parent_name: parent?.cate_name ?? '', depth }, ...inTreeOrder(all, each, depth + 1)])

export default {
  '/api/shop/cate_list': endpoint('store.read', {}, (_, { records }) =>
    rows(inTreeOrder(records.find(ArticleCategories, { order: ['sort_order', 'id'] }))),
  ),

  '/api/shop/cate_info': endpoint('store.read', { cate_id: id() }, ({ cate_id }, { records }) => {
    const category = records.need(ArticleCategories, cate_id)
    // A top category stores 0 as its parent and answers with an empty text, so that no category
    // seems to be selected.
    return found({ ...category, parent_id: category.parent_id || '' })
  }),

  '/api/shop/add_edit_cate': writingOnce(
    'store.write',
    addOrEdit('文章分类'),
    {
      cate_id: id(),
      cate_name: required(text('分类名称', { max: 60 }), '分类名称'),
      parent_id: id('所属父级'),
      cate_desc: text('描述'),
      sort_order: whole('排序'),
      status: shown,
    },
    ({ cate_id, ...sent }, { records }) => {
      // Walks from the wanted parent up to the top and refuses if it meets the category itself.
      // With 2 below 1, giving 1 the parent 2 visits 2, then 1, and stops. For a new category
      // nothing can match, but a missing parent is still refused. A stored ring would make this
      // loop endless, and `inTreeOrder`, which starts from 0, would never reach its members.
      for (let above = sent.parent_id; above; above = records.need(ArticleCategories, above, '没有找到所属父级').parent_id)
        if (above === cate_id) refuse('所属父级不能是自己或自己的下级')
      return done('保存成功', 1, { cate_id: records.save(ArticleCategories, cate_id, sent).cate_id })
    },
  ),

  '/api/shop/article_list': endpoint('store.read', { page: paging(), title: text() }, ({ page, title }, { records }) =>
    rows(
      records
        .find(ShopArticles, { where: { title: { has: title } }, order: ['sort', '-id'], ...page })
        .map(({ content: _, ...row }) => ({ ...row, cate_name: records.get(ArticleCategories, row.cate_id)?.cate_name ?? '' })),
    ),
  ),

  '/api/shop/article_info': endpoint('store.read', { article_id: id() }, ({ article_id }, { records }) => {
    // As with a category's parent, an article without a category answers with an empty text
    // instead of 0.
    const article = records.need(ShopArticles, article_id)
    return found({ ...article, cate_id: article.cate_id || '' })
  }),

  '/api/shop/article_add_edit': writingOnce(
    'store.write',
    addOrEdit('文章'),
    {
      article_id: id(),
      title: required(text('文章标题', { max: 100 }), '文章标题'),
      sort: whole('文章排序号'),
      is_open: shown,
      img_url: text('文章图片'),
      content: longText('文章内容'),
      cate_id: id('所属分类'),
    },
    ({ article_id, ...sent }, { records }) => {
      refuseUnknown(records, ArticleCategories, '所属分类', sent.cate_id)
      // `add_time` is passed apart from the sent fields, so it is set for a new article and an
      // edit keeps the old one.
      return done('保存成功', 1, { article_id: records.save(ShopArticles, article_id, sent, { add_time: clock.now() }).article_id })
    },
  ),

  '/api/shop/article_del': writing('store.write', '删除文章', { article_id: id() }, ({ article_id }, { records }) =>
    records.remove(ShopArticles, article_id) ? done('删除成功') : refuse('没有找到文章'),
  ),
}
