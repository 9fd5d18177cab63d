/**
 * Keeps the page paths of the marketing area in one place, from which the function entries, the
 * page table, the sample queries and the tests take them. The strings are built from two prefixes,
 * the second of which extends the first. Other code should use the keys, since the strings are
 * irregular: `creat_red_envelope` is spelled so throughout, and flash sales live under
 * `spike_activity`.
 */
const EVENTS = 'pages7-business/business_management/event_management'
const ENVELOPES = `${EVENTS}/red_envelope_management`

/**
 * Adding and editing have separate paths even where one component serves both, because the page
 * table gives each path its own props. The paths carry no leading slash; the function entries put
 * it in front.
 */
export const paths = {
  groupBuying: `${EVENTS}/group_buying_activities/group_buying_activities`,
  addGroupBuy: `${EVENTS}/group_buying_activities/add_group_buying_activities/add_group_buying_activities`,
  editGroupBuy: `${EVENTS}/group_buying_activities/edit_group_buying_activities/edit_group_buying_activities`,
  promotions: `${EVENTS}/promotions/promotions`,
  addPromotion: `${EVENTS}/promotions/add_promotions/add_promotions`,
  editPromotion: `${EVENTS}/promotions/edit_promotions/edit_promotions`,
  auctions: `${EVENTS}/auction_activity/auction_activity`,
  addAuction: `${EVENTS}/auction_activity/add_auction_activity/add_auction_activity`,
  editAuction: `${EVENTS}/auction_activity/edit_auction_activity/edit_auction_activity`,
  preSales: `${EVENTS}/pre-sale_activities/pre-sale_activities`,
  addPreSale: `${EVENTS}/pre-sale_activities/add_pre-sale_activities/add_pre-sale_activities`,
  editPreSale: `${EVENTS}/pre-sale_activities/edit_pre-sale_activities/edit_pre-sale_activities`,
  flashSales: `${EVENTS}/spike_activity/spike_activity`,
  addFlashSale: `${EVENTS}/spike_activity/add_spike_activity/add_spike_activity`,
  editFlashSale: `${EVENTS}/spike_activity/edit_spike_activity/edit_spike_activity`,
  redEnvelopes: `${ENVELOPES}/red_envelope_management`,
  envelopeList: `${ENVELOPES}/creat_red_envelope/creat_red_envelope`,
  addEnvelope: `${ENVELOPES}/add_red_envelope/add_red_envelope`,
  editEnvelope: `${ENVELOPES}/creat_red_envelope/edit_red_envelope/edit_red_envelope`,
  claims: `${ENVELOPES}/creat_red_envelope/see_red_envelope/see_red_envelope`,
  // Nothing leads to these.
  sentEnvelope: `${ENVELOPES}/creat_red_envelope/sent_red_envelope/sent_red_envelope`,
  designatedGoods: `${ENVELOPES}/add_red_envelope/designated_product/designated_product`,
  trialFlashSale:
    'pages9-logistics/logistics_management/logistics_management/delivery_settings/add_delivery_settings_5/add_delivery_settings_5',
}
