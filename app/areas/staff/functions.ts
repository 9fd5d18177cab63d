import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  office: [
    { name: '添加今日工作', path: paths.addDutyLog },
    { name: '职责填写记录', path: paths.dutyLogs },
    { name: '管理员', path: paths.list },
    { name: '角色', path: paths.roles },
    { name: '部门管理', path: paths.departments },
    { name: '操作记录', path: paths.log },
  ],
} satisfies AreaFunctions
