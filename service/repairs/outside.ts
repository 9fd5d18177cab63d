// Members ask for repairs in the web shop, and confirm them there. Here only the sample company and tests do it for them.
import { type RepairWish, REPAIR_REQUEST_STATE } from '@/contract/repairs'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { changeOpenRequest } from './requests'
import { RepairRequests } from './tables'

const NO_QUOTE = {
  repair_desc: '',
  total_price: '',
  discount: '',
  maintenance_user: '',
  maintenance_tel: '',
  usedtime: '',
  repair_info: [],
}

export const askRepair = ({ records }: Pick<Call, 'records'>, member_id: number, wish: RepairWish) =>
  records.add(RepairRequests, { ...wish, ...NO_QUOTE, member_id, status_back: REPAIR_REQUEST_STATE.asked, add_time: clock.now(), note: '' })

export const finishRepair = ({ records }: Pick<Call, 'records'>, back_id: number) =>
  changeOpenRequest(records, back_id, '完成', { status_back: REPAIR_REQUEST_STATE.done })
