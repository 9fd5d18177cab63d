/** The app's own address, or nothing where the service cannot be reached. What is sent as the line goes may hang for minutes. */
export async function reach(patience: number, method = 'HEAD') {
  const tired = new AbortController()
  const end = setTimeout(() => tired.abort(), patience)
  const answer = await fetch('/', { method, cache: 'no-store', signal: tired.signal }).catch(() => undefined)
  clearTimeout(end)
  return answer?.ok ? answer : undefined
}

/** Resolves once there is a line and somebody looks, or nobody waits any longer. */
export async function lineIsBack(waits: () => boolean) {
  do await new Promise((done) => setTimeout(done, 3000))
  while (waits() && (document.hidden || !(await reach(5000))))
}

/**
 * Gives up a request that hangs because the line has gone: the browser would wait on, also once the line is back. One that is only
 * slow goes on; `patience` is how long it may itself hold up the question whether there is a line.
 */
export function whileThereIsLine<T>(send: (signal: AbortSignal) => Promise<T>, patience = 10_000): Promise<T> {
  const gone = new AbortController()
  let open = true
  let next = setTimeout(look, 5000)
  async function look() {
    if (!(await reach(patience))) gone.abort()
    else if (open) next = setTimeout(look, 5000)
  }
  return send(gone.signal).finally(() => {
    open = false
    clearTimeout(next)
  })
}
