// The business runs on Beijing time, wherever the phone or the service stands.
const BEIJING = 8 * 3_600_000

/** "2026-12-26 09:42:07" */
export const timeText = (time: Date | number = Date.now()): string =>
  new Date(Number(time) + BEIJING).toISOString().slice(0, 19).replace('T', ' ')

/** "2026-12-26" */
export const dateText = (time: Date | number = Date.now()): string => timeText(time).slice(0, 10)

/** The day before, as "2026-12-25". */
export const yesterdayText = (time: Date | number = Date.now()): string => dateText(Number(time) - 86_400_000)

/** The same day of the year before; for 29 February it is the 28th. */
export const yearAgoText = (time: Date | number = Date.now()): string =>
  dateText(time)
    .replace(/^\d+/, (year) => String(Number(year) - 1))
    .replace('-02-29', '-02-28')

/** A time text as people say it: today and yesterday by name, the year only when it is another one. */
export function spokenTime(text: string, now: Date | number = Date.now()): string {
  const [day = '', clock = ''] = text.split(' ')
  const short = clock.slice(0, 5)
  if (day === dateText(now)) return `今天 ${short}`.trim()
  if (day === yesterdayText(now)) return `昨天 ${short}`.trim()
  return `${day.startsWith(dateText(now).slice(0, 5)) ? day.slice(5) : day} ${short}`.trim()
}

/** The same for each moment that a text names. A day without a time of day stays: it may be a deadline. */
export const withSpokenTimes = (text: string): string => text.replace(/\d{4}-\d\d-\d\d \d\d:\d\d(:\d\d)?/g, (moment) => spokenTime(moment))

/** Without the seconds, and unbroken where the line is short. */
const short = (moment: string) => moment.slice(0, 16).replace(' ', '\u00a0') || '不限'

/** Nothing where neither end is set. */
export const windowText = (start: string, end: string) => (start || end) && `${short(start)} ~ ${short(end)}`

/** A window with each end on its own line: beside a caption both do not fit one, and a date must not break. */
export const windowLines = (start: string, end: string) => windowText(start, end).replace('~ ', '~\n')
