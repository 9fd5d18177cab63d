import { callerOf } from '../core/callers'
import type { Caller } from '../core/endpoints'
import { OperationLog } from '../core/operation-log'

/** Looked at only once strangers have used up what they share. */
const LATEST = 500

/** Whether somebody has lately worked under one of these accounts from the caller's address. Strangers elsewhere keep nobody out there. */
export const isFamiliar = ({ service, ip }: Caller, accounts: number[]) =>
  accounts.some((user_id) =>
    service.store
      .everywhere()
      .find(OperationLog, { where: { user_id }, order: ['-log_time'], limit: LATEST })
      .some(({ ip_address }) => callerOf(ip_address) === ip),
  )
