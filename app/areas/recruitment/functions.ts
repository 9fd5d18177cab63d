import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default { office: [{ name: '招聘', path: paths.list }] } satisfies AreaFunctions
