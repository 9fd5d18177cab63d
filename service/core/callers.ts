import { isIPv6 } from 'node:net'

/** What is counted for each caller, by address. Whoever has one of version 6 has all that begin with the same four groups. */
export function callerOf(ip: string): string {
  const address = ip.replace(/^::ffff:(?=\d+\.)/i, '')
  if (!isIPv6(address)) return address
  const [head = [], tail = []] = address.split('::').map((part) => part.split(':').filter(Boolean))
  const zeros = Array<string>(Math.max(0, 8 - head.length - tail.length)).fill('0')
  return [...head, ...zeros, ...tail].slice(0, 4).join(':')
}

/** Lets each caller have so much work done at a time. The rest of it waits in line, and holds up nobody else. */
export function inTurn(most: number) {
  const lines = new Map<string, { running: number; waiting: (() => void)[] }>()
  const turn = async <R>(caller: string, work: () => Promise<R>): Promise<R> => {
    const line = lines.get(caller) ?? { running: 0, waiting: [] }
    lines.set(caller, line)
    if (line.running < most) line.running++
    else await new Promise<void>((resolve) => line.waiting.push(resolve))
    try {
      return await work()
    } finally {
      // Whatever of others has come by then goes first.
      setImmediate(() => {
        const next = line.waiting.shift()
        if (next) next()
        else if (!--line.running) lines.delete(caller)
      })
    }
  }
  return Object.assign(turn, { isWaitedFor: (caller: string) => !!lines.get(caller)?.waiting.length })
}
