import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run, stop } from './prepare.mjs';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
const onPath = () =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find(existsSync);

/** Tests and measurements drive an installed Chromium. */
export function findChromium() {
  const found = process.env.CHROMIUM ?? onPath();
  if (found) return found;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium (once)…');
    const apt = (...args) =>
      run('apt-get', args, { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } });
    apt('update') && apt('install', '-y', '--no-install-recommends', 'chromium');
  }
  return onPath() ?? stop('This needs Chromium: install it, or name it in CHROMIUM.');
}
