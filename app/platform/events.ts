// Calls from one page to whoever listens, wherever it stands in the page stack.
import { onScopeDispose } from 'vue'

type Listener = (payload: never) => void

class Channel {
  private readonly listeners = new Map<string, Set<Listener>>()

  /** Returns the function that ends the listening. */
  on(name: string, listener: Listener): () => void {
    const listeners = this.listeners.get(name) ?? new Set()
    this.listeners.set(name, listeners.add(listener))
    return () => void listeners.delete(listener)
  }

  emit(name: string, payload?: unknown) {
    for (const listener of this.listeners.get(name) ?? []) listener(payload as never)
  }
}

/** The app-wide channel: "refresh-goods-page", "editToDataTo" ... */
export const events = new Channel()

/** The root bus of scanner and goods search header: "SendSearchData" and "scanCodeValue". */
export const $bus = new Channel()

/** Listens for as long as the page or component lives. */
export const useEvent = (channel: Channel, name: string, listener: Listener) => onScopeDispose(channel.on(name, listener))
