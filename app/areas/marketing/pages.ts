/*
 * Ties each marketing path to the screen that serves it. One list and one form serve several kinds
 * of activity: `screenWith` fixes the `kind`, and `adding` marks the paths that start a new
 * record. Promotions share the list but have a form of their own, and so do envelopes. An edit
 * path goes without `adding`, and its form needs the record's id in the query.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

/**
 * Components used by more than one path are named here. As functions around `import()`, they load
 * their code only when called.
 */
const list = () => import('./activities/ActivityList.vue')
const form = () => import('./activities/ActivityForm.vue')
const promotionForm = () => import('./activities/PromotionForm.vue')
const envelopeForm = () => import('./envelopes/EnvelopeForm.vue')

export default {
  [paths.groupBuying]: screenWith(list, { kind: 'groupbuy' }),
  [paths.addGroupBuy]: screenWith(form, { kind: 'groupbuy', adding: true }),
  [paths.editGroupBuy]: screenWith(form, { kind: 'groupbuy' }),
  [paths.flashSales]: screenWith(list, { kind: 'seckill' }),
  [paths.addFlashSale]: screenWith(form, { kind: 'seckill', adding: true }),
  [paths.editFlashSale]: screenWith(form, { kind: 'seckill' }),
  [paths.preSales]: screenWith(list, { kind: 'presale' }),
  [paths.addPreSale]: screenWith(form, { kind: 'presale', adding: true }),
  [paths.editPreSale]: screenWith(form, { kind: 'presale' }),
  [paths.auctions]: screenWith(list, { kind: 'auction' }),
  [paths.addAuction]: screenWith(form, { kind: 'auction', adding: true }),
  [paths.editAuction]: screenWith(form, { kind: 'auction' }),
  [paths.promotions]: screenWith(list, { kind: 'Favourable' }),
  [paths.addPromotion]: screenWith(promotionForm, { adding: true }),
  [paths.editPromotion]: promotionForm,
  [paths.redEnvelopes]: () => import('./envelopes/EnvelopeHub.vue'),
  [paths.envelopeList]: () => import('./envelopes/EnvelopeList.vue'),
  [paths.addEnvelope]: screenWith(envelopeForm, { adding: true }),
  [paths.editEnvelope]: envelopeForm,
  [paths.claims]: () => import('./envelopes/ClaimList.vue'),
  [paths.sentEnvelope]: () => import('./envelopes/SentEnvelope.vue'),
  [paths.designatedGoods]: screenWith(() => import('@/app/controls/page-frame/PageFrame.vue'), { title: '' }),
  [paths.trialFlashSale]: () => import('./activities/TrialFlashSale.vue'),
} satisfies PageTable
