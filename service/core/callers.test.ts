// @vitest-environment node
import { expect, test } from 'vitest'
import { callerOf, inTurn } from './callers'

test.each([
  ['10.0.0.5', '10.0.0.5'],
  ['::ffff:10.0.0.5', '10.0.0.5'],
  ['2001:db8:1:2:3:4:5:6', '2001:db8:1:2'],
  ['2001:db8:1:2::9', '2001:db8:1:2'],
  ['2001:db8::9', '2001:db8:0:0'],
  ['2001::1:2:3:4:5:6', '2001:0:1:2'],
  ['', ''],
])('%s counts as %s', (ip, caller) => expect(callerOf(ip)).toBe(caller))

test('a caller gets so much done at a time, in line, and holds up no other', async () => {
  const turn = inTurn(2)
  const started: string[] = []
  const ends: (() => void)[] = []
  const work = (name: string) =>
    turn(name[0]!, () => {
      started.push(name)
      return new Promise<void>((end, fail) => ends.push(name === 'a1' ? fail : end))
    })
  const all = ['a1', 'a2', 'a3', 'a4', 'b1'].map((name) => work(name).catch(() => {}))
  await Promise.resolve()
  expect(started).toEqual(['a1', 'a2', 'b1'])
  ends[0]!()
  await all[0]
  await new Promise(setImmediate)
  expect(started).toEqual(['a1', 'a2', 'b1', 'a3'])
  while (ends.length < 5) {
    ends.forEach((end) => end())
    await new Promise(setImmediate)
  }
  ends.forEach((end) => end())
  await Promise.all(all)
})
