import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { canGoOn, root, run } from './prepare.mjs';

if (process.argv.includes('--help')) {
  console.log(`npm start: the application and its cloud on this machine

Settings, from the environment:
  PORT           4000        where it listens
  HOST           127.0.0.1   0.0.0.0 lets phones in the same network in
  DATA_DIR       data        where everything is kept
  BACKUP_DIR                 a folder on another disk, where everything is copied each night
  DEMO           1           0 makes no demo business in an empty folder
  DEMO_PASSWORD              of the demo business; else made at the first start and kept in DATA_DIR`);
  process.exit(0);
}

// In a process of its own: for want of memory the system may end it, and not this one.
if (!run(process.execPath, [join(root, 'scripts', 'update.mjs')], { shown: true })) {
  if (!canGoOn()) process.exit(1);
  console.error('The update failed: what ran before it goes on, and the next start tries again.');
}
await import(pathToFileURL(join(root, 'build', 'start', 'server', 'main.js')));
