/*
 * Names `paths.messages`, which the members page table does not serve.
 */
import { paths } from './paths'

export default [paths.messages]
