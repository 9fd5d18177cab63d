import { paths } from './paths'

export default [paths.rights, paths.dutyMenu, paths.addDutyLog, paths.editDutyLog]
