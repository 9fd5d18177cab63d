import { afterEach, expect, test, vi } from 'vitest'
import { whileThereIsLine } from './line'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('a request that hangs is given up once the line has gone, and a slow one is waited for', async () => {
  vi.useFakeTimers()
  let line = true
  vi.spyOn(window, 'fetch').mockImplementation(async () => (line ? new Response() : Promise.reject(new Error('no line'))))
  const hanging = (signal: AbortSignal) => new Promise((_, fail) => signal.addEventListener('abort', () => fail(new Error('given up'))))
  let heard = ''
  whileThereIsLine(hanging).catch((reason: Error) => (heard = reason.message))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(heard).toBe('')
  line = false
  await vi.advanceTimersByTimeAsync(5000)
  expect(heard).toBe('given up')
})
