import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import icons from 'unplugin-icons/vite';
import { defineConfig } from 'vitest/config';

const folder = (name: string) => fileURLToPath(new URL(`./${name}/`, import.meta.url));

export const alias = { '#/': folder('src'), '#cloud/': folder('cloud'), '#e2e/': folder('e2e') };

export default defineConfig(({ isSsrBuild }) => ({
  plugins: [react(), icons({ compiler: 'jsx', jsx: 'react' })],
  resolve: { alias },
  build: isSsrBuild
    ? { outDir: 'build/server', target: 'node20' }
    : { outDir: 'build/app', target: 'es2022' },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['src/**/*.test.{ts,tsx}', 'cloud/**/*.test.ts'],
          environment: 'node',
        },
      },
      {
        extends: true,
        test: {
          name: 'e2e',
          include: ['e2e/**/*.test.ts'],
          testTimeout: 60_000,
          hookTimeout: 120_000,
          globalSetup: ['e2e/setup.ts'],
        },
      },
    ],
  },
}));
