// Collects what the areas list in their folders. Only the start imports this file, so no area's file can be met half loaded,
// whatever it imports itself. A new kind of list gets its file name here, and is read with `collected`.
import { collect } from './core/collected'

collect(
  import.meta.glob(
    [
      './**/tables.ts',
      './books/tables/*.ts',
      './**/*endpoints.ts',
      './**/web-pages.ts',
      './**/furnishing.ts',
      './**/sample.ts',
      './**/*-sample.ts',
      './**/figures.ts',
      './**/to-review.ts',
      './**/settled-documents.ts',
      './**/sold-goods.ts',
      './**/sales-review.ts',
      './**/purchase-review.ts',
      './**/ledger-orders.ts',
      './**/waiting-goods.ts',
      './**/promised-batches.ts',
      './**/waiting-payments.ts',
      './*/followers.ts',
      './*/in-use.ts',
      './**/duty-log-readers.ts',
      './**/order-readers.ts',
      './**/upkeep.ts',
      './**/waiting-work.ts',
      '!./core/*',
    ],
    { eager: true },
  ),
)
