import { paths } from './paths'

export default Object.values(paths).filter((path) => path !== paths.ratings)
