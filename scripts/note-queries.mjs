// Loaded into the service by the bench: notes each query in the file that QUERIES names, once.
import { appendFileSync } from 'node:fs'
import Database from 'libsql'

const { prepare } = Database.prototype
const noted = new Set()
Database.prototype.prepare = function (sql) {
  if (!noted.has(sql)) appendFileSync(process.env.QUERIES, JSON.stringify(sql) + '\n')
  noted.add(sql)
  return prepare.call(this, sql)
}
