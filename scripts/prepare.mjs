// What the commands need before the first package is there: plain Node only.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { basename, dirname, join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = dirname(dirname(fileURLToPath(import.meta.url)));

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  stop(`Ortafel needs Node.js 20.19 or later; this is ${process.versions.node}.`);
}

export function stop(message) {
  console.error(message);
  process.exit(1);
}

/** Runs a command in the project's folder; its output is shown only when it fails, unless `shown`. */
export function run(command, args, { shown = false, ...options } = {}) {
  const result = spawnSync(command, args, {
    cwd: root,
    encoding: 'utf8',
    stdio: shown ? 'inherit' : 'pipe',
    maxBuffer: 1 << 28,
    ...options,
  });
  if (result.status !== 0 && !shown) process.stderr.write(`${result.stdout ?? ''}${result.stderr ?? ''}`);
  if (result.signal === 'SIGKILL') console.error('There is not enough memory: the system ended this step.');
  return result.status === 0;
}

export const tool = (path, args, options) =>
  run(process.execPath, [join(root, 'node_modules', path), ...args], options);

const hashOf = (content) => createHash('sha256').update(content).digest('hex');

/** Clears what a try has left beside the stamp's folder, and tells whether that is whole. */
function settle(stampFile) {
  const folder = dirname(stampFile);
  const beside = `${folder}.update`;
  // Ended after the old one had left its place, and before the new one took it.
  if (!existsSync(folder) && existsSync(join(beside, 'old'))) renameSync(join(beside, 'old'), folder);
  try {
    // First, lest a try that still runs takes for whole what is half cleared.
    rmSync(join(beside, 'pid'), { force: true });
    rmSync(beside, { recursive: true, force: true });
  } catch {
    // It still writes there: the next start clears the rest.
  }
  return existsSync(stampFile);
}

/**
 * Makes the stamp's folder unless it was made of the same inputs before. A whole one stays in use until the new one,
 * beside it, is whole, too; only build/ itself, which holds the others, is always made in its place.
 */
function oncePer(stampFile, inputs, make) {
  const stamp = hashOf(inputs);
  const isWhole = settle(stampFile);
  if (isWhole && readFileSync(stampFile, 'utf8') === stamp) return;
  const folder = dirname(stampFile);
  if (!isWhole || folder === join(root, 'build')) {
    // Broken off in the middle, the work must not pass for what was there before.
    rmSync(stampFile, { force: true });
    make(folder);
    writeFileSync(stampFile, stamp);
    return;
  }
  const beside = `${folder}.update`;
  const pid = String(process.pid);
  const made = join(beside, pid, basename(folder));
  mkdirSync(dirname(made), { recursive: true });
  writeFileSync(join(beside, 'pid'), pid);
  make(made);
  writeFileSync(join(made, basename(stampFile)), stamp);
  // After a power cut no stamp may stand on files that never reached the disk.
  spawnSync('sync', ['-f', made]);
  if (readFileSync(join(beside, 'pid'), 'utf8') !== pid) stop('Another start prepares the same.');
  renameSync(folder, join(beside, 'old'));
  renameSync(made, folder);
  settle(stampFile);
}

const installed = join(root, 'node_modules', '.ortafel-installed');

/** After an update that failed: whether what ran before is whole. */
export const canGoOn = () => [installed, join(root, 'build', 'start', 'stamp')].map(settle).every(Boolean);

export function install() {
  const { packages } = JSON.parse(readFileSync(join(root, 'package-lock.json'), 'utf8'));
  // The project itself, whose version changes with each release.
  delete packages[''];
  // The database's package is compiled for one machine and one Node.js.
  const inputs = JSON.stringify([packages, process.platform, process.arch, process.versions.modules]);
  oncePer(installed, inputs, (made) => {
    console.log('Installing packages (a minute or two, once)…');
    const cwd = dirname(made);
    const npm = (...args) => run('npm', args, { cwd, shell: process.platform === 'win32' });
    if (cwd !== root) {
      for (const name of ['package.json', 'package-lock.json', '.npmrc']) {
        copyFileSync(join(root, name), join(cwd, name));
      }
    }
    // Without a line `npm ci` can ask for one package after the other, for hours. So one is asked for first, and not
    // among those that npm has kept.
    const ask = ['view', 'saxes', 'name', '--cache=cache', '--fetch-retries=0', '--fetch-timeout=20000'];
    const hasLine = cwd === root || npm(...ask);
    if (!hasLine || !npm('ci', '--include=dev')) {
      stop(
        'The packages could not be installed; npm says why above. The database needs python3, make and a C++ compiler.',
      );
    }
  });
}

/** Without them nobody could sign in to what is built for the hosted cloud. */
export function needSettings(...more) {
  const names = ['LOGIN_DOMAIN', 'API_KEY', 'APP_ID', 'SENDER_ID', 'PROJECT_ID', 'STORAGE_BUCKET', ...more];
  const missing = names.map((name) => `VITE_${name}`).filter((name) => !process.env[name]);
  if (missing.length > 0) {
    stop(
      `For the hosted cloud the environment has to hold ${missing.join(', ')}: see "Settings" in docs/server.md.`,
    );
  }
}

function* filesBelow(folder) {
  for (const entry of readdirSync(folder, { withFileTypes: true })) {
    const path = join(folder, entry.name);
    if (entry.isDirectory()) yield* filesBelow(path);
    else yield path;
  }
}

const sources = ['src', 'cloud', 'public', 'index.html', 'vite.config.ts', 'package-lock.json'];

/**
 * The application into build/app, the server into build/server: there `npx vite build` puts them too, and tests look
 * for them. Whoever names a folder below build/ has them there. A running server hands out what lies in build/start
 * at that moment, so only `npm start` builds there.
 */
export function build(name = '', parts = ['app', 'server']) {
  const folder = join(root, 'build', name);
  const files = sources
    .map((name) => join(root, name))
    .flatMap((path) => (statSync(path).isDirectory() ? [...filesBelow(path)] : [path]));
  const contents = files.map((path) => `${relative(root, path)} ${hashOf(readFileSync(path))}`);
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('VITE_'));
  oncePer(join(folder, 'stamp'), [...contents, ...settings].sort().join('\n'), (made) => {
    console.log('Building…');
    for (const part of parts) {
      const options = ['--logLevel', 'warn', '--outDir', join(made, part)];
      if (part === 'server') options.push('--ssr');
      if (!tool('vite/bin/vite.js', ['build', ...options])) stop('The build failed.');
    }
  });
}
