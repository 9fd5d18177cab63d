/*
 * Runs the built service in this process, imported only after the steps that may have to build it
 * first.
 */
import { buildIfOld, installPackages } from './ready.mjs'

installPackages()
buildIfOld()
await import('../dist/service/main.js')
