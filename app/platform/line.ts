/** Whether the service can be reached. A request that was sent as the line went may hang for minutes. */
async function hasLine() {
  const tired = new AbortController()
  const end = setTimeout(() => tired.abort(), 5000)
  const answer = await fetch('/', { method: 'HEAD', cache: 'no-store', signal: tired.signal }).catch(() => undefined)
  clearTimeout(end)
  return !!answer?.ok
}

/** Resolves once there is a line and somebody looks, or nobody waits any longer. */
export async function lineIsBack(waits: () => boolean) {
  do await new Promise((done) => setTimeout(done, 3000))
  while (waits() && (document.hidden || !(await hasLine())))
}
