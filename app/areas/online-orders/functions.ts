import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

// The daily pages have their fixed places in `home/functions.ts`.
export default { online: [{ name: '旧版订单评分', path: paths.ratings }] } satisfies AreaFunctions
