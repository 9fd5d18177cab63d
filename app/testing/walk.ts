import type { askService } from '@/app/shell/request'

/**
 * What an area's `walk.ts` exports by default: the queries with which the walk through every page and `npm run look` open those
 * of its pages that need one, by path; several where a page has several faces. The ids come from the sample company, through `ask`.
 */
export type SampleQueries = (ask: typeof askService) => Promise<Record<string, object | object[]>>
