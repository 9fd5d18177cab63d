// Notices and messages have their fixed places in `home/functions.ts`.
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default { office: [{ name: '客服设置', path: paths.agents }] } satisfies AreaFunctions
