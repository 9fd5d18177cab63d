// All checks, the quick ones first.
import { spawnSync } from 'node:child_process'
import { findBrowser, installPackages, run } from './ready.mjs'

installPackages()
run('npm', 'run', 'lint', '--silent')
run('npm', 'run', 'types', '--silent')
run('npm', 'run', 'unit', '--silent')
run('npm', 'run', 'build', '--silent')

// On a Debian machine the browser is installed when it is missing and that is allowed.
const isDebian = () => spawnSync('apt-get', ['--version']).status === 0
if (!findBrowser() && process.getuid?.() === 0 && isDebian()) {
  spawnSync('sh', ['-c', 'apt-get update -qq && apt-get install -y -qq chromium fonts-noto-cjk'], {
    stdio: ['ignore', 'ignore', 'inherit'],
  })
}
if (findBrowser() || process.env.CI) run('npm', 'run', 'walk', '--silent')
else console.log('The browser walk was left out: there is no Chromium or Chrome. CHROMIUM can name one.')
