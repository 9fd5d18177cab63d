// The rows of `GrowingRows` as a form starts with them.

type Row<Field extends string> = Record<Field, string>

export const blankRow = <Field extends string>(fields: readonly Field[]) =>
  Object.fromEntries(fields.map((field) => [field, ''])) as Row<Field>

export const rowsFrom = <Field extends string>(fields: readonly Field[], stored: Row<Field>[] = []) =>
  stored.length ? stored.map((row) => ({ ...row })) : [blankRow(fields)]
