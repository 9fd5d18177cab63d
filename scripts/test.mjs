// All checks, the quick ones first.
import { spawnSync } from 'node:child_process'
import { installPackages, run } from './ready.mjs'

installPackages()
run('npm', 'run', 'lint', '--silent')
run('npm', 'run', 'types', '--silent')
run('npm', 'run', 'unit', '--silent')
run('npm', 'run', 'build', '--silent')

// The browser walk needs a Chromium. On a Debian machine it is installed when it is missing and that is allowed.
const has = (command) => spawnSync('sh', ['-c', `command -v ${command}`]).status === 0
if (!has('chromium') && has('apt-get') && process.getuid?.() === 0) {
  spawnSync('sh', ['-c', 'apt-get update -qq && apt-get install -y -qq chromium fonts-noto-cjk'], {
    stdio: ['ignore', 'ignore', 'inherit'],
  })
}
if (has('chromium')) run('npm', 'run', 'walk', '--silent')
else console.log('No chromium on this machine: the browser walk was left out.')
