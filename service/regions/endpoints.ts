/*
 * Answers two paths with one handler: the regions directly under the requested one.
 */
import { endpoint, rows } from '../core/endpoints'
import { id } from '../core/fields'
import { regionsUnder } from './regions'

const regions = endpoint('anyone', { region_id: id('地区') }, ({ region_id }) => rows(regionsUnder(region_id)))

export default {
  '/api/supplier/get_regions': regions,
  '/users/Share/get_regions': regions,
}
