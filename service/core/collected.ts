// What the areas list in files of agreed names. `service/areas.ts` hands it in at the start; ask for it when it is needed,
// never while your own file loads.
let files: [path: string, exports: unknown][] | undefined

export function collect(found: Record<string, unknown>) {
  files = Object.entries(found).map(([path, exports]) => [path.replace(/^\.\//, ''), exports])
}

/** The files of that name, or whose names end in "-" and that name, each with its path from `service/`. */
export function collectedFiles<Exports>(name: string) {
  if (!files) throw new Error(`${name} was asked for before service/areas.ts had loaded`)
  return files.filter(([path]) => path.endsWith(`/${name}`) || path.endsWith(`-${name}`)) as [path: string, exports: Exports][]
}

/** What those files export by default, as one list. */
export const collected = <T>(name: string): T[] => collectedFiles<{ default?: T | T[] }>(name).flatMap(([, file]) => file.default ?? [])
