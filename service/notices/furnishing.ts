/*
 * Gives a company its four starting types of quick reply.
 */
import type { Furnishing } from '../core/furnishing'
import { QuickReplyTypes } from './tables'

const TYPES = ['问候', '订货', '配送', '售后'].map((type_name) => ({ type_name }))

export default (({ give }) => give(QuickReplyTypes, TYPES)) satisfies Furnishing
