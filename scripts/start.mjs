import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build, install, root } from './prepare.mjs';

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

install();
build('start');
await import(pathToFileURL(join(root, 'build', 'start', 'server', 'main.js')));
