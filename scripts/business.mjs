import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build, install, root } from './prepare.mjs';

install();
build('command', ['server']);
await import(pathToFileURL(join(root, 'build', 'command', 'server', 'business.js')));
