// Builds what `firebase deploy` sends, and is started by it: the functions into build/hosted, the application into
// build/web.
import { copyFileSync } from 'node:fs';
import { join } from 'node:path';
import { install, needSettings, root, run, stop, tool } from './prepare.mjs';

install();
needSettings();
const vite = (...args) => tool('vite/bin/vite.js', ['build', '--logLevel', 'warn', ...args]);

if (process.argv[2] === 'web') {
  if (!vite('--outDir', 'build/web')) stop('The application could not be built.');
} else {
  if (!vite('--config', 'cloud/hosted/vite.config.ts')) stop('The functions could not be built.');
  // Of our own list npm keeps what the functions need: the cloud installs what was tested here.
  const folder = join(root, 'build', 'hosted');
  copyFileSync(join(root, 'package-lock.json'), join(folder, 'package-lock.json'));
  const npm = ['install', '--package-lock-only', '--ignore-scripts'];
  if (!run('npm', npm, { cwd: folder, shell: process.platform === 'win32' })) {
    stop('The list of packages for the functions could not be made.');
  }
}
