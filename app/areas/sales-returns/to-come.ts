import { paths } from './paths'

export default Object.values(paths)
