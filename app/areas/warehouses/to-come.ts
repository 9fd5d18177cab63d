import { paths } from './paths'

export default [
  paths.list,
  paths.counts,
  paths.addCount,
  paths.intakes,
  paths.addIntake,
  paths.transfers,
  paths.addTransfer,
  paths.pickings,
  paths.addPicking,
  paths.shortages,
  paths.addShortage,
]
