import { resolve } from 'node:path';
import { build } from 'vite';

/** The page with the database client, for tests and measurements. Called from the project's folder. */
export async function buildClient(outDir: string): Promise<void> {
  await build({
    configFile: resolve('vite.config.ts'),
    root: resolve('e2e/client'),
    logLevel: 'error',
    build: { outDir, chunkSizeWarningLimit: 2_000 },
  });
}
