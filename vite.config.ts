import { readdirSync, readFileSync } from 'node:fs';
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

/** Tells the worker in the browser which files the application consists of. */
const offlineWorker: Plugin = {
  name: 'offline-worker',
  apply: (_, { isSsrBuild }) => !isSsrBuild,
  generateBundle(_, bundle) {
    const shipped = readdirSync(folder('public'), { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map((entry) => join(entry.parentPath, entry.name).slice(folder('public').length));
    const files = ['', ...shipped, ...Object.keys(bundle).filter((name) => name.startsWith('assets/'))];
    const source = readFileSync(`${folder('src')}app/offlineWorker.js`, 'utf8')
      .replace('%VERSION%', new Date().toISOString())
      .replace("'%FILES%'", JSON.stringify(files.map((name) => `/${name}`)));
    this.emitFile({ type: 'asset', fileName: 'offlineWorker.js', source });
  },
};

/**
 * What everybody loads on the way to his menu comes in a few files: a phone needs longer for a hundred small ones
 * than for what they hold.
 */
const groups = [
  { name: 'start', tags: ['$initial' as const], priority: 3 },
  { name: 'services', test: /startServices\.ts$/, priority: 2 },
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
