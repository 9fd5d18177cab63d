// The compiler knows what the oldest phones have by `lib` in tsconfig.json. These two things they have beyond it.
interface Array<T> {
  findLast<S extends T>(matches: (value: T, at: number, all: T[]) => value is S): S | undefined
  findLast(matches: (value: T, at: number, all: T[]) => unknown): T | undefined
  findLastIndex(matches: (value: T, at: number, all: T[]) => unknown): number
}
