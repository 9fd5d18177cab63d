import { grouped } from '@/contract/money'

/** A figure as the home shows it: nothing where there is none or where it is below zero. */
export const figure = (value: unknown) => ((value ?? '') !== '' && Number(value) >= 0 ? grouped(value as string | number) : '')
