/**
 * Pairs the sale states with their captions, as texts.
 */
export const ON_SALE = [
  { value: '1', name: '上架' },
  { value: '0', name: '下架' },
] as const
