// Members' posts and their categories.
import { decided, type MemberPost, POST_TAGS, REVIEW } from '@/contract/members'
import { addOrEdit, done, endpoint, found, rows, writing } from '../core/endpoints'
import { flag, id, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { anyHas } from '../core/store'
import { decision, decisionDeed, reviewFilter } from './fields'
import { PostCategories, Posts } from './tables'

export default {
  '/api/custom/users_post_list': endpoint(
    'members.read',
    { key: text(), page: paging(), status: reviewFilter },
    ({ key, page, status }, { records }) =>
      rows(
        records
          .find(Posts, { where: { status, any: anyHas(key, 'title', 'content', 'user_name') }, ...page })
          .map((post): MemberPost => ({ ...post, fid_name: records.get(PostCategories, post.fid)?.f_name ?? '' })),
      ),
  ),

  '/api/custom/users_post_audit': writing(
    'members.review',
    ({ status }) => decisionDeed(status, '会员帖子'),
    { pid: id(), status: decision, audit_note: text('审核备注') },
    ({ pid, status, audit_note }, { records }) => {
      // The state is read before the change, because a post may be decided only while it waits.
      // The refusal names the state it already has.
      const before = records.need(Posts, pid).status
      if (before !== REVIEW.waiting) refuse(`该帖子${POST_TAGS[before]!.name}，不能重复审核`)
      // `decided` turns the reviewer's verdict into a state of the post. The two are numbered
      // apart, so the verdict itself must not be stored.
      records.change(Posts, pid, { status: decided(status), audit_note })
      return done(POST_TAGS[decided(status)]!.name)
    },
  ),

  '/api/custom/users_post_cate': endpoint('members.read', { page: paging() }, ({ page }, { records }) =>
    rows(records.find(PostCategories, { order: ['-sort', 'id'], ...page })),
  ),

  '/api/custom/post_cate_info': endpoint('members.read', { fid: id() }, ({ fid }, { records }) => found(records.need(PostCategories, fid))),

  '/api/custom/add_edit_post_cate': writing(
    'members.write',
    addOrEdit('帖子分类'),
    { fid: id(), f_name: required(text('分类名称', { max: 30 }), '分类名称'), sort: whole('排序'), status: flag },
    ({ fid, ...category }, { records }) => {
      // The category being saved is left out of the search. Otherwise saving it with its name
      // unchanged would be refused as a duplicate of itself.
      if (records.first(PostCategories, { f_name: category.f_name, id: { not: fid } })) refuse('已有同名的分类')
      // The id is taken from the saved record and not from the request, since a new category gets
      // its id only by being saved.
      return done('保存成功', 1, { fid: records.save(PostCategories, fid, category).fid })
    },
  ),
}
