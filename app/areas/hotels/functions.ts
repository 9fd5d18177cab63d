/*
 * Adds the hotel branch to the `store` part of the function tree: the parent only groups, and its
 * children carry the paths.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  store: [
    {
      name: '酒店旅游',
      children: [
        { name: '酒店订单', path: paths.orders },
        { name: '扫码核销', path: paths.menu },
        { name: '预订记录', path: paths.bookings },
        { name: '酒店列表', path: paths.hotels },
        { name: '酒店房间', path: paths.rooms },
        { name: '景点列表', path: paths.spots },
      ],
    },
  ],
} satisfies AreaFunctions
