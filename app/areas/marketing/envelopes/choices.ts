/** Codes that are their own captions. */
export const asChoices = (captions: string[]) => captions.map((name) => ({ value: name, name }))
