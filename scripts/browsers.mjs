import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run, stop } from './prepare.mjs';

const folders = (process.env.PATH ?? '').split(delimiter);
const onPath = (...names) =>
  folders.flatMap((folder) => names.map((name) => join(folder, name))).find(existsSync);

/** Where the system lets it. */
function install(name, ...packages) {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return;
  console.log(`Installing ${name} (once)…`);
  const apt = (...args) =>
    run('apt-get', args, { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } });
  apt('update') && apt('install', '-y', '--no-install-recommends', ...packages);
}

const chromium = () =>
  process.env.CHROMIUM ?? onPath('chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable');

/** Tests and measurements drive an installed Chromium. */
export function findChromium() {
  if (!chromium()) install('Chromium', 'chromium');
  return chromium() ?? stop('This needs Chromium: install it, or name it in CHROMIUM.');
}

const hasWebKit = () => Boolean(onPath('WebKitWebDriver') && onPath('Xvfb'));

/** One test drives the engine of Safari. Only Linux has it with a driver. */
export function findWebKit() {
  if (!hasWebKit()) install('the engine of Safari', 'webkit2gtk-driver', 'xvfb');
  return hasWebKit();
}
