import { whileThereIsLine } from './line'

/** the files that have arrived, or are on their way */
const files = new Map<string, Promise<unknown>>()

/** Whole, since a file may also break off halfway. The import then has it from the browser's cache. */
async function fetchWhole(file: string, signal: AbortSignal) {
  const answer = await fetch(`/${file}`, { signal })
  // Some networks answer everything with a page of their own.
  if (!answer.ok || answer.headers.get('Content-Type')?.startsWith('text/html')) throw new Error(`${file} did not arrive: ${answer.status}`)
  await answer.arrayBuffer()
}

function arrives(file: string) {
  const known = files.get(file)
  if (known) return known
  const arrival = whileThereIsLine((signal) => fetchWhole(file, signal))
  files.set(file, arrival)
  arrival.catch(() => files.delete(file))
  return arrival
}

const compiled = new Set<string>()

/** All at once: an import by itself finds out what a file needs only when it has read it, and those files one after another. */
function compile(file: string) {
  if (compiled.has(file)) return
  compiled.add(file)
  document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href: `/${file}` }))
}

/**
 * Many browsers remember that an import failed, and never ask for that file again. So the build passes each `import()` on to this,
 * with all files that it needs: where one does not arrive, nothing was imported, and the next call tries again.
 */
export async function importArrived<T>(load: () => Promise<T>, needed: string[] = []): Promise<T> {
  await Promise.all(needed.map(arrives))
  needed.forEach(compile)
  return load()
}

/** For one export of each file that a glob finds. */
const importOne = <T>(load: () => Promise<() => T>, needed?: string[]) => importArrived(load, needed).then((take) => take())

// as the bundler calls them
export { importArrived as __vitePreload, importOne as __vitePreloadThunk }
