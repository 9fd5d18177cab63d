// Business cards: those that members hand in, and those that staff write.
import { byCardText, CARD_TAGS, decided, type MemberBusinessCard, POST_TAGS } from '@/contract/members'
import { clock } from '../core/clock'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, ids, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { revisionOf } from '../core/revisions'
import { anyHas } from '../core/store'
import { decision, decisionDeed, reviewFilter } from './fields'
import { blankCard } from './register'
import { type BusinessCard, BusinessCards } from './tables'

/**
 * The revision is taken from the stored card, before the name of its status is added.
 */
const row = (card: BusinessCard): MemberBusinessCard => ({
  ...card,
  status_desc: CARD_TAGS[card.status]!.name,
  revision: revisionOf(BusinessCards, card),
})

/**
 * A card with a user_id is a member's own, one without was written by staff. card_add keeps the
 * two apart, while the list and the review treat them alike.
 */
export default {
  '/api/custom/card_list': endpoint(
    'members.read',
    { page: paging(), key: text(), audit_status: reviewFilter },
    ({ page, key, audit_status: status }, { records }) =>
      rows(records.find(BusinessCards, { where: { status, any: anyHas(key, 'name', 'mobile', 'business') }, ...page }).map(row)),
  ),

  '/api/custom/card_info': endpoint('members.read', { id: id() }, ({ id }, { records }) => found(row(records.need(BusinessCards, id)))),

  '/api/custom/card_add': writingOnce(
    'members.write',
    addOrEdit('会员名片'),
    { id: id(), head_img: text('头像'), ...byCardText((caption) => text(caption)) },
    ({ id, ...card }, { records }) => {
      // Only an edit is checked, as a new card comes without an id. An unknown id is refused by
      // the lookup itself.
      if (id && records.need(BusinessCards, id).user_id) refuse('会员自己的名片不能修改')
      // The id has been taken out of card, so it does not count as content. One filled field is
      // enough, even the picture alone.
      if (!Object.values(card).some(Boolean)) refuse('请填写名片内容')
      // blankCard supplies what the form does not ask for.
      return done('保存成功', 1, { id: records.save(BusinessCards, id, card, blankCard()).id })
    },
  ),

  '/api/custom/card_head_upload': writing(
    'members.write',
    '更换名片头像',
    { id: id(), head_img: required(text('头像'), '头像') },
    ({ id, head_img }, { records }) => {
      const card = records.edit(BusinessCards, id, { head_img }) ?? refuse('没有找到名片')
      return done('上传成功', 1, { revision: revisionOf(BusinessCards, card) })
    },
  ),

  '/api/custom/change_card_status': writing(
    'members.review',
    ({ audit_status }) => decisionDeed(audit_status, '会员名片'),
    { id: required(ids('名片'), '名片'), audit_status: decision },
    ({ id: cards, audit_status }, { records, account }) => {
      // Built once, so all cards of one batch carry the same reviewer and the same time.
      const review = { status: decided(audit_status), audit_name: account.user_name, audit_time: clock.now() }
      // A card that already has the wanted status is skipped and keeps its first reviewer and
      // time. Passing cards 4 and 5 when 5 has passed before changes only 4.
      for (const id of cards) if (records.need(BusinessCards, id).status !== review.status) records.change(BusinessCards, id, review)
      return done(POST_TAGS[review.status]!.name)
    },
  ),

  '/api/custom/card_del': writing('members.write', '删除会员名片', { id: id() }, ({ id }, { records }) =>
    records.remove(BusinessCards, id) ? done('删除成功') : refuse('没有找到名片'),
  ),
}
