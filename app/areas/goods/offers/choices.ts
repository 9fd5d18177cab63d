export const ON_SALE = [
  { value: '1', name: '上架' },
  { value: '0', name: '下架' },
] as const

export const YES_NO = [
  { value: '1', name: '是' },
  { value: '0', name: '否' },
] as const
