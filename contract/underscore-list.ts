// Lists travel as one text: records joined by ",", the fields of a record by "_". There is no escaping,
// so free text gives up these two signs before it is written.

export const cleanText = (value: unknown): string =>
  String(value ?? '')
    .replaceAll(',', '，')
    .replaceAll('_', '-')

/** [[1, '袋'], [2, '箱']] is "1_袋,2_箱". */
export const writeList = (records: readonly (readonly unknown[])[]): string =>
  records.map((record) => record.map(cleanText).join('_')).join(',')

/** The same for records with named fields, which are written in the order given. */
export const writeRows = <K extends string>(fields: readonly K[], rows: readonly Record<NoInfer<K>, unknown>[]) =>
  writeList(rows.map((row) => fields.map((field) => row[field])))

/** The records of a list text, or undefined where one of them has not the number of fields asked for. */
export function readList(text: string, fields: number): string[][] | undefined {
  if (!text) return []
  const records = text.split(',').map((record) => record.split('_'))
  return records.every((record) => record.length === fields) ? records : undefined
}
