// Runs before all walks.
export { buildIfOld as setup } from '../scripts/ready.mjs'
