// States of a contract that no page of this app brings about: it has run its course, or the other party asks for a change.
import { CONTRACT_STATUS } from '@/contract/contracts'
import type { Booker } from '../core/endpoints'
import { Contracts } from './tables'

export const markContract = ({ records }: Booker, id: number, state: 'done' | 'changeAsked') =>
  records.change(Contracts, id, { status: CONTRACT_STATUS[state] })
