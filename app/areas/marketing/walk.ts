/*
 * Finds queries for the pages that cannot open without a record, by asking the service for
 * existing ones.
 */
import type { SampleQueries } from '@/app/testing/walk'
import type { ActivityKind } from '@/contract/marketing'
import { paths } from './paths'

export default (async (ask) => {
  // Takes the first running activity of a kind. There must be one of each kind, or reading
  // `act_id` throws.
  const running = async (kind: ActivityKind) => ({ act_id: (await ask(`/api/${kind}/get_list`, { progress: '1' })).data[0]!.act_id })
  const { type_id, send_type } = (await ask('/api/bonus/get_list')).data[0]!
  const envelope = { red_envelope_id: type_id, send_type }
  return {
    [paths.editGroupBuy]: await running('groupbuy'),
    [paths.editFlashSale]: await running('seckill'),
    [paths.editPreSale]: await running('presale'),
    [paths.editAuction]: await running('auction'),
    [paths.editPromotion]: await running('Favourable'),
    [paths.editEnvelope]: envelope,
    [paths.claims]: envelope,
    [paths.sentEnvelope]: envelope,
  }
}) satisfies SampleQueries
