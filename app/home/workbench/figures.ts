/** The digits as they came, with the thousands set apart. */
export const grouped = (value: string | number) => String(value).replace(/^-?\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','))

/** A figure as the home shows it: nothing where there is none or where it is below zero. */
export const figure = (value: unknown) => (value !== '' && Number(value) >= 0 ? grouped(value as string | number) : '')
