/** A table of names by code, as rows and filters offer it. */
export const choicesOf = (names: Record<string, string>) => Object.entries(names).map(([value, name]) => ({ value, name }))
