// All checks, the quick ones first.
import { spawnSync } from 'node:child_process'
import { findBrowser, hasWebKit, installPackages, run } from './ready.mjs'

installPackages()
run('npm', 'run', 'lint', '--silent')
run('npm', 'run', 'types', '--silent')
run('npm', 'run', 'unit', '--silent')
run('npm', 'run', 'build', '--silent')

// On a Debian machine a browser is installed when it is missing and that is allowed.
const isDebian = () => spawnSync('apt-get', ['--version']).status === 0
function install(...packages) {
  if (process.getuid?.() !== 0 || !isDebian()) return
  spawnSync('sh', ['-c', 'apt-get update -qq && apt-get install -y -qq "$@"', 'sh', ...packages], {
    stdio: ['ignore', 'ignore', 'inherit'],
  })
}
if (!findBrowser()) install('chromium', 'fonts-noto-cjk')
if (!hasWebKit()) install('--no-install-recommends', 'webkit2gtk-driver', 'xvfb')
if (findBrowser() || process.env.CI) run('npm', 'run', 'walk', '--silent')
else console.log('The browser walk was left out: there is no Chromium or Chrome. CHROMIUM can name one.')
if (!hasWebKit()) console.log("The walk in the iPhones' engine was left out: it needs Debian's webkit2gtk-driver and xvfb.")
