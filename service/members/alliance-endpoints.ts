// Companies that settle with one another. The merchant applies or is added; only the host decides.
import {
  ALLIED_FILTERS,
  ALLIED_STEPS,
  ALLIED_TAGS,
  type AlliedMerchantApplication,
  ENTRY,
  type Merchant,
  type MySettlementApplication,
  SETTLEMENT,
} from '@/contract/members'
import { yuan } from '@/contract/money'
import { clock } from '../core/clock'
import { type Call, done, endpoint, rows, writing } from '../core/endpoints'
import { code, id, oneOf, price, refuse, required, text, type Values, whole } from '../core/fields'
import { paging } from '../core/paging'
import { refuseUnknown } from '../core/references'
import { revisionOf } from '../core/revisions'
import { Companies } from '../core/session'
import { publicPhone } from '../storefront/public-phone'
import { share, stateFilter } from './fields'
import { categoriesOf, common, ranksOf } from './street'
import { type Alliance, Alliances, Ranks, StreetCategories } from './tables'

const { waiting, agreed, refused, stopped } = SETTLEMENT

const PARTIES = { type: oneOf(Object.values(ENTRY), '申请类型'), supplier_id: id('商家') }
/**
 * The type says which side supplier_id stands on. When adding, the caller is the host and
 * supplier_id the merchant; when applying, supplier_id is the host. Ranks and categories must come
 * from the host's records in both cases.
 */
const hostOf = ({ type, supplier_id }: Values<typeof PARTIES>, { records, service }: Call) =>
  type === ENTRY.adding ? records : service.store.company(supplier_id)

const nameOf = (call: Call, company: number) => common(call).need(Companies, company, '没有找到商家').supplier_name

/**
 * The search takes the id and the host together, so an application to another company gets the
 * same refusal as one that does not exist. Both endpoints that change an application go through
 * here first.
 */
function hosted(call: Call, id: number) {
  const alliance = common(call).first(Alliances, { id, host_id: call.records.company })
  return alliance ?? refuse('入驻申请不存在，或不由本店审核')
}

/** A pair has one application that waits or holds. */
function refuseSecond(call: Call, { id, host_id, merchant_id }: Pick<Alliance, 'id' | 'host_id' | 'merchant_id'>) {
  // The application's own id is left out, or a waiting one would stand in the way of its own
  // approval. Refused and stopped ones do not count, so such a pair can apply again.
  const other = common(call).first(Alliances, { host_id, merchant_id, command: [waiting, agreed], id: { not: id } })
  if (other) refuse(other.command === waiting ? '已有待审核的入驻申请' : '已经入驻，不能重复入驻')
}

const terms = ({ id, command, entry_fee, rebate, sort_order }: Alliance) => ({
  id,
  command,
  command_name: ALLIED_TAGS[command]!.name,
  entry_fee: yuan(entry_fee),
  rebate,
  sort_order,
})

/**
 * Applications are kept in the common records, because two companies read each of them. Ranks and
 * street categories lie in the host's own records, so a rank_id or str_id means something only
 * together with host_id. The merchant sees the outcome in my_apply, while apply_edit and
 * edit_supplier_apply work only for the host.
 */
export default {
  '/api/custom/supplier_apply': endpoint(
    'members.read',
    { page: paging(), key: text(), command: stateFilter(ALLIED_FILTERS), rank_id: id() },
    ({ page, key, command, rank_id }, call) => {
      const { records, service } = call
      // An application holds no company name, so the key is first turned into ids of companies.
      // Without a key this stays undefined and merchants are not filtered.
      const named = key
        ? common(call)
            .find(Companies)
            .filter(({ supplier_name }) => supplier_name.includes(key))
        : undefined
      const where = {
        host_id: records.company,
        command,
        rank_id: rank_id || undefined,
        merchant_id: named?.map((each) => each.supplier_id),
      }
      // Ranks and categories are read once for the whole page. They serve each row twice: to find
      // the names of its own choice and as the choices offered for editing.
      const rank_list = ranksOf(records).map(({ rank_id, rank_name }) => ({ rank_id, rank_name }))
      const str_list = categoriesOf(records).map(({ str_id, str_name }) => ({ str_id, str_name }))
      // A rank or category that is unset or no longer in the list goes out as an empty id with an
      // empty name.
      const row = (alliance: Alliance): AlliedMerchantApplication => ({
        ...terms(alliance),
        s_name: nameOf(call, alliance.merchant_id),
        s_tel: publicPhone(service.store.company(alliance.merchant_id)),
        ...(rank_list.find(({ rank_id }) => rank_id === alliance.rank_id) ?? { rank_id: '', rank_name: '' }),
        ...(str_list.find(({ str_id }) => str_id === alliance.str_id) ?? { str_id: '', str_name: '' }),
        rank_list,
        str_list,
        revision: revisionOf(Alliances, alliance),
      })
      return rows(
        common(call)
          .find(Alliances, { where, ...page })
          .map(row),
      )
    },
  ),

  '/api/custom/my_apply': endpoint('members.read', {}, (_, call) => {
    function row(alliance: Alliance): MySettlementApplication {
      // The names are looked up with the host, since the caller's own ranks are a different set.
      // One that is gone shows as an empty text.
      const host = call.service.store.company(alliance.host_id)
      return {
        ...terms(alliance),
        supplier_name: nameOf(call, alliance.host_id),
        supplier_rank_name: host.get(Ranks, alliance.rank_id)?.rank_name ?? '',
        street_category_name: host.get(StreetCategories, alliance.str_id)?.str_name ?? '',
        note: alliance.note,
        create_time: alliance.create_time,
      }
    }
    return rows(
      common(call)
        .find(Alliances, { where: { merchant_id: call.records.company } })
        .map(row),
    )
  }),

  '/api/custom/apply_edit': writing(
    'members.review',
    ({ audit_status }) => `${ALLIED_TAGS[audit_status as number]?.name}联商入驻`,
    { id: id(), audit_status: code([agreed, refused, stopped], '审核结果'), audit_remarke: text('备注') },
    ({ id, audit_status: command, audit_remarke: note }, call) => {
      const alliance = hosted(call, id)
      // ALLIED_STEPS lists the states that may follow each state. A state without an entry allows
      // none, so it is refused too.
      if (!ALLIED_STEPS[alliance.command]?.includes(command))
        refuse(`该申请现在是“${ALLIED_TAGS[alliance.command]!.name}”状态，不能这样处理`)
      // The pair may have a newer application by now. If 5 was refused and 8 is waiting, agreeing
      // to 5 would leave the pair with two, so it is refused.
      if (command === agreed) refuseSecond(call, alliance)
      common(call).change(Alliances, id, { command, note })
      return done(`已${ALLIED_TAGS[command]!.name}`)
    },
  ),

  '/api/custom/edit_supplier_apply': writing(
    'members.write',
    '修改联商入驻',
    { id: id(), value: id('所选内容'), field: oneOf(['rank_id', 'str_id'], '修改项') },
    ({ id, value, field }, call) => {
      // Called for its refusal alone. It must come before the edit, which searches by id and would
      // not notice another host.
      hosted(call, id)
      // The caller is the host here, so its own records are the right ones to look in. A value of
      // 0 skips the lookup and clears the field.
      if (value) call.records.need<object>(field === 'rank_id' ? Ranks : StreetCategories, value)
      const alliance = common(call).edit(Alliances, id, { [field]: value })!
      return done('修改成功', 1, { revision: revisionOf(Alliances, alliance) })
    },
  ),

  // A company takes applications once it has a rank.
  '/api/custom/supplier_apply_search': endpoint('members.write', { type: PARTIES.type }, ({ type }, call) =>
    rows(
      common(call)
        .find(Companies, { where: { id: { not: call.records.company } }, order: ['id'] })
        .filter(({ supplier_id }) => type === ENTRY.adding || call.service.store.company(supplier_id).count(Ranks))
        .map(({ supplier_id, supplier_name }): Merchant => ({ supplier_id, supplier_name })),
    ),
  ),

  '/api/custom/get_applyrank_list': endpoint('members.write', PARTIES, (sent, call) => rows(ranksOf(hostOf(sent, call)))),

  // What a host hides is not offered to others.
  '/api/custom/get_applystr_list': endpoint('members.write', PARTIES, (sent, call) =>
    rows(categoriesOf(hostOf(sent, call), { is_show: sent.type === ENTRY.applying ? 1 : undefined })),
  ),

  '/api/custom/supplier_apply_insert': writing(
    'members.write',
    ({ type }) => (type === ENTRY.adding ? '添加入驻商' : '申请入驻'),
    {
      ...PARTIES,
      supplier_id: required(id('商家'), '商家'),
      rank_id: id('入驻等级'),
      str_id: id('店铺街分类'),
      entry_fee: price('入驻费用'),
      rebate: share,
      sort_order: whole('排序'),
    },
    ({ type, supplier_id, ...wanted }, call) => {
      const own = call.records.company!
      const adding = type === ENTRY.adding
      // When applying, this is another company's store. The checks below read ranks and categories
      // through it, never straight from the caller's records.
      const host = hostOf({ type, supplier_id }, call)
      common(call).need(Companies, supplier_id, '没有找到商家')
      if (supplier_id === own) refuse('不能入驻本店')
      // Only an applicant needs the host to have ranks. A host that adds a merchant itself may
      // have none yet.
      if (!adding && !host.count(Ranks)) refuse('该商家还没有开放入驻')
      refuseUnknown(host, Ranks, '入驻等级', wanted.rank_id)
      refuseUnknown(host, StreetCategories, '店铺街分类', wanted.str_id)
      // A hidden category exists, so the check before lets it through; it is refused here with the
      // words for an unknown one. The host may still use it when adding. With no category chosen
      // nothing is found, and the test passes.
      if (!adding && host.get(StreetCategories, wanted.str_id)?.is_show === 0) refuse('没有找到店铺街分类')
      // If company 3 adds company 8, the host is 3 and the merchant 8. If 3 applies to 8, it is
      // the other way round.
      const pair = { host_id: host.company!, merchant_id: adding ? supplier_id : own }
      // The new application has no id yet; 0 stands in, so no stored one is left out of the
      // search.
      refuseSecond(call, { id: 0, ...pair })
      // A merchant added by the host is agreed at once, since the host is the one who decides. An
      // application starts as waiting.
      const { id } = common(call).add(Alliances, {
        ...pair,
        ...wanted,
        command: adding ? agreed : waiting,
        note: '',
        create_time: clock.now(),
      })
      return done(adding ? '添加成功' : '申请已提交，等待对方审核', 1, { id })
    },
  ),
}
