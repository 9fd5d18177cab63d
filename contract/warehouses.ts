/** Kinds of warehouses by their code `ismain`. */
export const WAREHOUSE_KINDS: Record<string, string> = { 1: '主仓', 0: '普通分仓', '-1': '维修仓', '-2': '租赁仓' }
