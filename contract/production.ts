// Production orders are written elsewhere; here they are only decided.

export const PRODUCTION_COSTS = {
  sf_price: '水费',
  df_price: '电费',
  rg_price: '人工费',
  cd_price: '场地费',
  sb_price: '设备费',
  z_price: '杂费',
}
export type ProductionCost = keyof typeof PRODUCTION_COSTS

export interface ProductionOrder extends Record<ProductionCost, string> {
  id: number
  order_sn: string
  produce_type_name: string
  type: string
  /** the other party, and what is made */
  obj_name: string
  tg_name: string
  note: string
  plan_time: string
  /** one of `DECISION` */
  order_status: number
}
