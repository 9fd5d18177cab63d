// An edit is about the record as it was read. A form sends along what it had asked for, and a digest of the answer: where the same
// question has another answer by now, somebody has changed the record.

export interface Reading {
  path: string
  fields: Record<string, unknown>
  digest: string
}

/** Tells whether two answers are alike. It protects nothing. */
export function digestOf(answer: unknown): string {
  const text = JSON.stringify(answer) ?? ''
  let [one, two] = [0x811c9dc5, 0x1b873593]
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at)
    one = Math.imul(one ^ code, 0x01000193)
    two = Math.imul(two ^ code, 0x85ebca6b) ^ (two >>> 15)
  }
  return [text.length, one >>> 0, two >>> 0].map((part) => part.toString(36)).join('.')
}

/** As a header takes it. */
export const writeReading = (reading: Reading) => encodeURIComponent(JSON.stringify(reading))

/** A form that stands on several answers joins theirs with commas. */
export const readReadings = (sent = ''): Reading[] =>
  sent.split(',').flatMap((each) => {
    try {
      const { path, fields, digest } = JSON.parse(decodeURIComponent(each)) as Reading
      return { path: String(path), fields: { ...fields }, digest: String(digest) }
    } catch {
      return []
    }
  })
