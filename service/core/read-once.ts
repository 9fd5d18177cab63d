/** The same reader, which reads for each key only once: many lines of a list name the same goods, customer or colleague. */
export function readOnce<Key, Value>(read: (key: Key) => Value) {
  const known = new Map<Key, Value>()
  return (key: Key): Value => {
    if (!known.has(key)) known.set(key, read(key))
    return known.get(key)!
  }
}
