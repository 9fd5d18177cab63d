/** How the pages of one dealer learn which one is meant. */
export const DEALER_ID = { key: 'red_envelope_id', missing: 'id为空，请返回上一页再次进来', tell: 'modal' } as const
