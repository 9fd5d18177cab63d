import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const { shipping_id, shipping_type } = (await ask('/api/shipping/get_list', { shipping_type: 1 })).data[0]!
  const { driver_id } = (await ask('/api/shipping/driver_list')).data[0]!
  return {
    [paths.points]: { shipping_type },
    [paths.olderAddPoint]: { shipping_type },
    [paths.olderEditPoint]: { shipping_id },
    [paths.driverForm]: { driver_id },
  }
}) satisfies SampleQueries
