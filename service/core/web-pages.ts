import type { Service } from './service'

/** Pages that the app shows in a web view, by path. */
export const webPages: Record<string, (service: Service, query: Record<string, string>) => string> = {}
