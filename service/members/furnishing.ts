/*
 * Supplies the one row of blank settings that the settings endpoints expect.
 */
import { NO_APP_SETTINGS } from '@/contract/members'
import type { Furnishing } from '../core/furnishing'
import { AppSettings } from './tables'

export default (({ give }) => give(AppSettings, [NO_APP_SETTINGS])) satisfies Furnishing
