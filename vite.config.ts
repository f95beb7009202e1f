import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import icons from 'unplugin-icons/vite';
import type { Plugin } from 'vite';
import { defineConfig } from 'vitest/config';

const folder = (name: string) => fileURLToPath(new URL(`./${name}/`, import.meta.url));

export const alias = {
  '#/': folder('src'),
  '#cloud/': folder('cloud'),
  '#e2e/': folder('e2e'),
  re2js: `${folder('src')}data/re2js.ts`,
};

/** Nobody needs PDF and scanner in his first minute. */
const laterFiles = /pdf|roboto|zxing/i;

/**
 * Tells the worker in the browser which files the application consists of. Most are so small that a phone waits longer
 * for their answer than for what they hold: it gets them in one.
 */
const offlineWorker: Plugin = {
  name: 'offline-worker',
  apply: (_, { isSsrBuild }) => !isSsrBuild,
  // Before they are on the disk the bundler hasn't finished their text.
  writeBundle({ dir }, bundle) {
    const write = (name: string, text: string) => writeFileSync(join(dir!, name), text);
    const built = Object.keys(bundle).filter((name) => name.startsWith('assets/'));
    const texts = new Map(
      built
        .filter((name) => /\.(js|css)$/.test(name))
        .map((name) => [name, readFileSync(join(dir!, name), 'utf8')] as const)
        .filter(([, text]) => text.length < 40_000),
    );
    const small = JSON.stringify(Object.fromEntries([...texts].map(([name, text]) => [`/${name}`, text])));
    // By the name alone a worker knows that these are the texts of its own version.
    const smallFiles = `assets/small-${createHash('sha256').update(small).digest('hex').slice(0, 12)}.json`;
    write(smallFiles, small);

    const shipped = readdirSync(folder('public'), { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map((entry) => join(entry.parentPath, entry.name).slice(folder('public').length));
    const files = ['', ...shipped, ...built.filter((name) => !texts.has(name))].sort(
      (a, b) => Number(laterFiles.test(a)) - Number(laterFiles.test(b)),
    );
    const source = readFileSync(`${folder('src')}app/offlineWorker.js`, 'utf8')
      .replace('%VERSION%', new Date().toISOString())
      .replace('%SMALL%', `/${smallFiles}`)
      .replace("'%FILES%'", JSON.stringify(files.map((name) => `/${name}`)));
    write('offlineWorker.js', source);
  },
};

/**
 * What everybody loads on the way to his menu comes in a few files: a phone needs longer for a hundred small ones
 * than for what they hold.
 */
const groups = [
  { name: 'start', tags: ['$initial' as const], priority: 3 },
  {
    name: 'services',
    test: /startServices\.ts$|@capacitor.(app|device|filesystem|local-notifications|preferences).dist.esm.web\.js$/,
    priority: 2,
  },
  {
    name: 'home',
    test: /(gate.records|startUnsentWork|OfflineBanner|HomeScreen|WelcomePage)\.tsx?$/,
    priority: 1,
  },
  { name: 'overview', test: /(OwnerDashboardPage|buildAttentionItems)\.tsx?$/ },
  { name: 'day', test: /DayHomePage\.tsx$/ },
  { name: 'field', test: /FieldHomePage\.tsx$/ },
];

export default defineConfig(({ isSsrBuild }) => ({
  plugins: [react(), icons({ compiler: 'jsx', jsx: 'react' }), offlineWorker],
  resolve: { alias },
  build: isSsrBuild
    ? {
        outDir: 'build/server',
        target: 'node20',
        rolldownOptions: { input: ['cloud/local/main.ts', 'cloud/local/business.ts'] },
      }
    : {
        outDir: 'build/app',
        // `main.tsx` tells whoever has an older one.
        target: ['safari16.4', 'chrome111', 'firefox121'],
        rolldownOptions: { output: { codeSplitting: { groups } } },
      },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['src/**/*.test.{ts,tsx}', 'cloud/**/*.test.ts'],
          environment: 'node',
          // Types, lint and the build run at the same time.
          testTimeout: 20_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'e2e',
          include: ['e2e/**/*.test.ts'],
          // Each test starts a server and browsers of its own; on a busy machine that takes its time.
          testTimeout: 240_000,
          hookTimeout: 240_000,
          maxWorkers: 4,
          // A browser that waits for its turn can miss a message of four seconds.
          retry: 1,
          // What another phone should see may take a while on a busy machine.
          expect: { poll: { timeout: 20_000 } },
          globalSetup: ['e2e/setup.ts'],
        },
      },
    ],
  },
}));
