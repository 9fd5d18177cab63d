import { expect, test } from 'vitest'
import type { AreaFunctions, FunctionNode } from '@/app/shell/function-tree'

const all = <T>(files: Record<string, T>) => Object.values(files)
const built = all(import.meta.glob<object>('./*/pages.ts', { eager: true, import: 'default' })).flatMap(Object.keys)
const named = all(import.meta.glob<object>('./*/paths.ts', { eager: true, import: 'paths' })).flatMap(Object.values)
const functions = all(import.meta.glob<AreaFunctions>('./*/functions.ts', { eager: true, import: 'default' })).flatMap(Object.values)

const links = (nodes: FunctionNode[] = []): string[] => nodes.flatMap(({ path, children }) => path ?? links(children))

test('every path of an area and every node of the function tree is a page', () => {
  const pages = [...named, ...links(functions.flat())].map((link) => link.replace(/^\/|\?.*/g, ''))
  expect(pages.filter((page) => !built.includes(page))).toEqual([])
})

test('no page is claimed twice', () => {
  expect(built.filter((page, at) => built.indexOf(page) !== at)).toEqual([])
})
