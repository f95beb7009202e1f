import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { findChromium, findWebKit } from './browsers.mjs';
import { build, install, root } from './prepare.mjs';

/** Runs beside others; prints what it said once it ends, so that outputs don't mix. */
function step(name, path, args) {
  const started = Date.now();
  return new Promise((resolve) => {
    const child = spawn(process.execPath, [join(root, 'node_modules', path), ...args], {
      cwd: root,
      env: { ...process.env, CHROMIUM: chromium },
    });
    const output = [];
    child.stdout.on('data', (part) => output.push(part));
    child.stderr.on('data', (part) => output.push(part));
    child.on('close', (code) => {
      console.log(
        `\n== ${name}: ${code === 0 ? 'passed' : 'FAILED'} in ${Math.round((Date.now() - started) / 1000)} s`,
      );
      const said = Buffer.concat(output).toString();
      process.stdout.write(said);
      retried.push(...said.split('\n').filter((line) => line.includes('(retry x')));
      resolve(code === 0);
    });
  });
}

/** Passed, but not at the first try: worth a look, for on another day it fails. */
const retried = [];

install();
const chromium = findChromium();
const leftOut = findWebKit() ? [] : ['--exclude', 'e2e/safari.test.ts'];

const checks = [
  step('types', 'typescript/bin/tsc', ['--noEmit']),
  step('lint and format', '@biomejs/biome/bin/biome', ['check', '--error-on-warnings', '.']),
  step('unit tests', 'vitest/vitest.mjs', ['run', '--project', 'unit']),
];
build();
const passed = await Promise.all(checks);
passed.push(await step('browser tests', 'vitest/vitest.mjs', ['run', '--project', 'e2e', ...leftOut]));
if (retried.length > 0) console.log(`\n== Passed only at a second try:\n${retried.join('\n')}`);
if (leftOut.length > 0) {
  console.log('\n== Left out: e2e/safari.test.ts, which needs the packages webkit2gtk-driver and xvfb');
}
process.exit(passed.every(Boolean) ? 0 : 1);
