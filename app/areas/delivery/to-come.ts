import { paths } from './paths'

export default [paths.settings, paths.pickupPoints, paths.shipments, paths.sameCity, paths.waybills]
