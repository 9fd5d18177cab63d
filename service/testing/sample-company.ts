// Making the sample company takes a while. It is made once for a whole run; every test gets a copy of its own.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { inject } from 'vitest'
import type { TestProject } from 'vitest/node'
import '../areas'
import { firstStart } from '../core/sample'
import { Service } from '../core/service'

declare module 'vitest' {
  interface ProvidedContext {
    sampleCompany: string
  }
}

export const PASSWORD = 'password'

/** Runs before all tests. */
export default function setup(project: TestProject) {
  const folder = mkdtempSync(join(tmpdir(), 'tavrin-sample-'))
  const file = join(folder, 'sample.db')
  const service = new Service({ log: (line) => console.error(line) })
  try {
    firstStart(service, PASSWORD)
  } catch (error) {
    // Vitest would only say that it has found no tests.
    console.error(`The sample company cannot be made: ${(error as Error).message}`)
    throw error
  }
  service.store.statement('VACUUM INTO ?').run(file)
  service.close()
  project.provide('sampleCompany', file)
  return () => rmSync(folder, { recursive: true })
}

/** A service in memory with the sample company and its account `admin`. */
export function sampleService() {
  const service = new Service({ log: (line) => console.error(line) })
  const run = (sql: string, ...values: string[]) => service.store.statement(sql).run(...values)
  run('ATTACH ? AS sample', inject('sampleCompany'))
  const tables = service.store.statement(`SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT GLOB '*sql*'`).pluck().all()
  service.store.transaction(() => {
    for (const table of tables) run(`INSERT INTO main.${table} (id, company, data) SELECT id, company, data FROM sample.${table}`)
    run('DELETE FROM main.sqlite_sequence')
    run('INSERT INTO main.sqlite_sequence SELECT * FROM sample.sqlite_sequence')
  })
  run('DETACH sample')
  return service
}
