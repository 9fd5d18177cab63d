import type { Call } from '../core/endpoints'
import type { SentFile } from '../core/fields'
import { ApprovalRequests } from './tables'

/** No form of this app attaches a document. */
export const attachFile = ({ records, service }: Call, request_id: number, file: SentFile) =>
  records.change(ApprovalRequests, request_id, { file: service.documents.keep(file) })
