import { resolve } from 'node:path';
import { build } from 'vite';

/** A page that makes and shows documents, with no business behind it. Called from the project's folder. */
export async function buildDocuments(outDir: string): Promise<void> {
  await build({
    configFile: resolve('vite.config.ts'),
    root: resolve('e2e/documents'),
    logLevel: 'error',
    build: { outDir, emptyOutDir: true, chunkSizeWarningLimit: 2_000 },
  });
}
