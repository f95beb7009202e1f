// What the commands need before the first package is there: plain Node only.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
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
  if (result.signal === 'SIGKILL') stop('There is not enough memory: the system ended this step.');
  return result.status === 0;
}

export const tool = (path, args, options) =>
  run(process.execPath, [join(root, 'node_modules', path), ...args], options);

const hashOf = (content) => createHash('sha256').update(content).digest('hex');

/** Does `work` unless it was done for the same inputs before. */
function oncePer(stampFile, inputs, work) {
  const stamp = hashOf(inputs);
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === stamp) return;
  // Broken off in the middle, the work must not pass for what was there before.
  rmSync(stampFile, { force: true });
  work();
  mkdirSync(dirname(stampFile), { recursive: true });
  writeFileSync(stampFile, stamp);
}

export function install() {
  const { packages } = JSON.parse(readFileSync(join(root, 'package-lock.json'), 'utf8'));
  // The project itself, whose version changes with each release.
  delete packages[''];
  // The database's package is compiled for one machine and one Node.js.
  const inputs = JSON.stringify([packages, process.platform, process.arch, process.versions.modules]);
  oncePer(join(root, 'node_modules', '.ortafel-installed'), inputs, () => {
    console.log('Installing packages (a minute or two, once)…');
    if (!run('npm', ['ci', '--include=dev'], { shell: process.platform === 'win32' })) {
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
  oncePer(join(folder, 'stamp'), [...contents, ...settings].sort().join('\n'), () => {
    console.log('Building…');
    for (const part of parts) {
      const options = ['--logLevel', 'warn', '--outDir', join(folder, part)];
      if (part === 'server') options.push('--ssr');
      if (!tool('vite/bin/vite.js', ['build', ...options])) stop('The build failed.');
    }
  });
}
