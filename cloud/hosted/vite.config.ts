/*
 * Turns the entry file and what it imports into a CommonJS `index.js`, the form in which the
 * entry's assignment to `exports` works. Packages whose names begin with `firebase-admin` or
 * `firebase-functions` stay outside the bundle, so the emitted manifest has to list them.
 */
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vite';

/**
 * Ends with a slash, so paths below are appended without one.
 */
const root = fileURLToPath(new URL('../../', import.meta.url));
const { devDependencies } = JSON.parse(readFileSync(`${root}package.json`, 'utf8'));

/** Bundles the functions with a package.json of their own, as the hosted cloud installs and starts them. */
export default defineConfig({
  root,
  resolve: { alias: { '#/': `${root}src/`, '#cloud/': `${root}cloud/` } },
  build: {
    ssr: 'cloud/hosted/index.ts',
    outDir: 'build/hosted',
    target: 'node24',
    copyPublicDir: false,
    rolldownOptions: { output: { format: 'cjs', entryFileNames: 'index.js' } },
  },
  ssr: { noExternal: /^(?!firebase-(admin|functions))/ },
  plugins: [
    {
      name: 'package',
      // The versions come from the project's own package.json, so both are named in one place
      // only.
      generateBundle() {
        const manifest = {
          private: true,
          main: 'index.js',
          engines: { node: '24' },
          dependencies: {
            'firebase-admin': devDependencies['firebase-admin'],
            'firebase-functions': devDependencies['firebase-functions'],
          },
        };
        this.emitFile({ type: 'asset', fileName: 'package.json', source: JSON.stringify(manifest, null, 2) });
      },
    },
  ],
});
