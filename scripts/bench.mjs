import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { findChromium } from './browsers.mjs';
import { build, install, root, stop, tool } from './prepare.mjs';

install();
process.env.CHROMIUM = findChromium();
build();
const measurements = ['build', '--logLevel', 'warn', '--ssr', 'e2e/bench/main.ts', '--outDir', 'build/bench'];
if (!tool('vite/bin/vite.js', measurements)) stop('The measurements could not be built.');
console.log('Measuring. All of it takes a quarter of an hour…');
await import(pathToFileURL(join(root, 'build', 'bench', 'main.js')));
