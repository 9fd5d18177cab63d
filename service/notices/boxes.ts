// Which notices are whose. Lists, counters and the right to open one all follow from these conditions.
import { SEND_TO } from '@/contract/notices'
import type { Call } from '../core/endpoints'
import { notAmong, type Where } from '../core/store'
import { type Notices, ReadMarks } from './tables'

type Box = Where<typeof Notices>

export const boxesOf = ({ account: { user_id } }: Call) =>
  ({
    platform: { source: 'platform', user_id: 0 },
    personal: { source: 'personal', user_id },
    sent: { source: 'staff', user_id },
    feedback: { source: 'staff', user_id, send_to: SEND_TO.platform },
  }) satisfies Record<string, Box>

export const unreadBy = ({ account: { user_id } }: Call): Box => ({ id: notAmong(ReadMarks, 'notice_id', { user_id }) })
