import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default { purchasing: [{ name: '招标邀请', path: paths.list }] } satisfies AreaFunctions
