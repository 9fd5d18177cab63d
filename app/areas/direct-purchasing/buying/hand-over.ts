// The form's address names only the supplier. An order to change follows by an event, which waits until the form listens.
import { events, useEvent } from '@/app/platform/events'
import { navigateTo, useTimers } from '@/app/platform/page-stack'
import type { ScmOrder } from '@/contract/direct-purchasing'
import { paths } from '../paths'

const EVENT = 'editToDataTo'
const DELAY = 500

let held: { order: ScmOrder; due: number } | undefined

export function openForm(suppliers_id: string | number, order?: ScmOrder) {
  held = order && { order, due: Date.now() + DELAY }
  return navigateTo(paths.form, { id: suppliers_id })
}

/** The order that is on its way to this form; undefined where the form was opened for a new one. */
export function useHandedOrder(): Promise<ScmOrder> | undefined {
  if (!held) return
  const { order, due } = held
  held = undefined
  useTimers().after(Math.max(0, due - Date.now()), () => events.emit(EVENT, order))
  return new Promise((resolve) => useEvent(events, EVENT, resolve))
}
