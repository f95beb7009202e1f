import { spawnSync } from 'node:child_process';
import { cpSync, mkdirSync, mkdtempSync, readdirSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { afterAll, expect, it } from 'vitest';

const folder = mkdtempSync(join(tmpdir(), "it's a-"));
const at = (...path: string[]) => join(folder, ...path);
afterAll(() => rmSync(folder, { recursive: true }));

/** Installs a bundler that takes the source for the server. How that ends stands in the list of packages. */
const npm = `#!${process.execPath}
if (process.argv[2] !== 'ci') process.exit();
const fs = require('node:fs');
const { version, end } = JSON.parse(fs.readFileSync('package-lock.json', 'utf8')).packages.vite;
const bin = process.cwd() + '/node_modules/vite/bin';
fs.rmSync('node_modules', { recursive: true, force: true });
if (end === 'no memory') process.kill(process.ppid, 'SIGKILL');
if (end === 'no memory' || end === 'no line') process.exit(1);
if (end === 'cleared by another start') fs.rmSync(require('node:path').dirname(process.cwd()), { recursive: true });
fs.mkdirSync(bin, { recursive: true });
fs.writeFileSync(bin + '/version.js', 'module.exports = ' + version);
fs.writeFileSync(bin + '/vite.js', \`
  const fs = require('node:fs');
  const out = process.argv[process.argv.indexOf('--outDir') + 1];
  fs.mkdirSync(out, { recursive: true });
  fs.copyFileSync('src/main.js', out + '/main.js');
  require(out + '/main.js');
\`);
`;

function pull(source: string, packages: { version: number; end?: string }) {
  writeFileSync(at('src', 'main.js'), source);
  writeFileSync(at('package-lock.json'), JSON.stringify({ packages: { vite: packages } }));
}

function start() {
  const PATH = `${at('bin')}${delimiter}${process.env.PATH}`;
  const options = { cwd: folder, env: { ...process.env, PATH }, encoding: 'utf8' } as const;
  const { stdout, stderr, status } = spawnSync(process.execPath, ['scripts/start.mjs'], options);
  const left = readdirSync(folder, { recursive: true }).filter((path) => /\.update$/.test(String(path)));
  return { lines: stdout.trim().split('\n'), failed: stderr.includes('The update failed: '), status, left };
}

const server = (name: string) => `console.log('${name}', require('vite/bin/version.js'));`;
const runs = (line: string) => ({ lines: [line], failed: false, status: 0, left: [] });

it('goes on with what ran before, until an update is whole', { timeout: 60_000 }, () => {
  for (const name of ['src', 'cloud', 'public', 'bin']) mkdirSync(at(name));
  for (const name of ['index.html', 'vite.config.ts', 'package.json', '.npmrc'])
    writeFileSync(at(name), '{}');
  cpSync('scripts', at('scripts'), { recursive: true });
  writeFileSync(at('bin', 'npm'), npm, { mode: 0o755 });

  pull(server('old'), { version: 1, end: 'no line' });
  expect(start()).toMatchObject({ failed: false, status: 1 });
  pull(server('old'), { version: 1 });
  expect(start().lines.at(-1)).toBe('old 1');

  for (const [source, packages] of [
    [server('new'), { version: 2, end: 'no line' }],
    [server('new'), { version: 2, end: 'no memory' }],
    [server('new'), { version: 2, end: 'cleared by another start' }],
    ['const a = = 1;', { version: 1 }],
  ] as const) {
    pull(source, packages);
    for (const _ of [1, 2]) {
      const { lines, ...others } = start();
      expect({ last: lines.at(-1), ...others }).toEqual({ last: 'old 1', failed: true, status: 0, left: [] });
    }
    // Back to the version before nothing is installed or built.
    pull(server('old'), { version: 1 });
    expect(start()).toEqual(runs('old 1'));
  }

  // Ended after the old packages had left their place.
  mkdirSync(at('node_modules.update'));
  renameSync(at('node_modules'), at('node_modules.update', 'old'));
  expect(start()).toEqual(runs('old 1'));

  pull(server('new'), { version: 2 });
  expect(start().lines.at(-1)).toBe('new 2');
  expect(start()).toEqual(runs('new 2'));
});
