import type { InjectionKey } from 'vue'

/** Whether the tab that something lies in is the one in front. */
export const IN_SIGHT: InjectionKey<() => boolean> = Symbol('in sight')
