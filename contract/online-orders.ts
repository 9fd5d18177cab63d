/** What a member thought of an order from the web shop; scores go up to 5. */
export interface OrderComment {
  id: number
  order_sn: string
  user_name: string
  add_time: string
  /** the score of all together */
  all_avg: string
  /** goods as described */
  desc: number
  server: number
  send: number
  shippingr: number
  /** 1 when everybody may read it */
  is_comment: number
}
