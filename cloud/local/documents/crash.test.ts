import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { afterAll, expect, it } from 'vitest';
import { openDatabaseFile } from '#cloud/local/databaseFile';
import { readableFields } from '#cloud/local/documents/plainValues';
import { openDocumentStore } from '#cloud/local/documents/store';

const folder = mkdtempSync(join(tmpdir(), 'crash-'));
const program = 'build/crashing-writer';
afterAll(() => {
  rmSync(folder, { recursive: true });
  rmSync(program, { recursive: true, force: true });
});

it('keeps every answered write, and each batch whole, when the server is killed', {
  timeout: 30_000,
}, async () => {
  await build({
    logLevel: 'error',
    build: { ssr: 'cloud/local/documents/crashingWriter.ts', outDir: program },
  });
  let answered = 0;
  for (const size of [20, 300, 3000]) {
    const writer = spawn(process.execPath, [join(program, 'crashingWriter.js'), folder]);
    let output = '';
    for await (const part of writer.stdout) {
      output += part;
      if (output.length > size) writer.kill('SIGKILL');
    }
    if (writer.signalCode === null) await once(writer, 'exit');
    expect(writer.signalCode).toBe('SIGKILL');
    answered = Number(output.slice(0, output.lastIndexOf('\n')).split('\n').at(-1));

    const file = openDatabaseFile(folder);
    const store = openDocumentStore(file);
    const [a, b] = ['x/a', 'x/b'].map((path) => readableFields(store.get(path)!.fields));
    expect(a).toEqual(b);
    expect(a?.n).toBeGreaterThanOrEqual(answered);
    expect(a?.n).toBeLessThanOrEqual(answered + 1);
    expect(store.time).toBeGreaterThan(store.get('x/a')!.updateTime);
    expect(file.pragma('integrity_check', { simple: true })).toBe('ok');
    file.close();
  }
});
