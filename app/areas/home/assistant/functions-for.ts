import { findFunctions, type FoundFunction } from '../function-tree/tree'

/** The functions that a question is about: those whose name shares the most signs with it. */
export function functionsFor(functions: FoundFunction[], question: string): FoundFunction[] {
  for (let length = 6; length > 1; length--) {
    for (let at = 0; at + length <= question.length; at++) {
      const found = findFunctions(functions, question.slice(at, at + length))
      if (found.length) return found.slice(0, 4)
    }
  }
  return []
}
