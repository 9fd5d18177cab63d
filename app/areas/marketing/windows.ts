/** Without the seconds, and unbroken where the line is short. */
const short = (moment: string) => moment.slice(0, 16).replace(' ', '\u00a0') || '不限'

/** Nothing where neither end is set. */
export const windowText = (start: string, end: string) => (start || end) && `${short(start)} ~ ${short(end)}`
