import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { startServer } from '#cloud/local/server';
import { buildClient } from '#e2e/client/buildClient';

export interface Figure {
  what: string;
  value: number;
  unit: 'ms' | 'MB';
}

const documentsInList = 5_000;
const database = 'projects/ortafel/databases/(default)/documents';
const folderOfList = 'users/patron/kontrolListeleri';

/** How soon people see each other's work, measured with the real client in the real browser, rules included. */
export async function measureDocuments(): Promise<Figure[]> {
  const scratch = mkdtempSync(join(tmpdir(), 'bench-'));
  await buildClient(join(scratch, 'client'));
  const server = await startServer({
    port: 0,
    host: '127.0.0.1',
    dataDir: join(scratch, 'data'),
    appFolder: join(scratch, 'client'),
  });
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
    args: ['--no-sandbox'],
  });
  try {
    return await measure(server, browser);
  } finally {
    await browser.close();
    await server.close();
    rmSync(scratch, { recursive: true });
  }
}

async function measure(server: Awaited<ReturnType<typeof startServer>>, browser: Browser): Promise<Figure[]> {
  const owner = { email: 'patron@example.com', password: 'gizli123' };
  await server.accounts.createUser({ uid: 'patron', ...owner });
  const answer = await fetch(`${server.url}/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword`, {
    method: 'POST',
    body: JSON.stringify(owner),
  });
  const { idToken } = (await answer.json()) as { idToken: string };
  const person = { rol: { stringValue: 'usta' }, isletme: { booleanValue: true } };
  server.store.commit([{ update: { name: `${database}/users/patron`, fields: person } }], { quiet: true });

  const open = async (memory = true) => {
    const page = await (await browser.newContext()).newPage();
    const cloud = `bulut=${new URL(server.url).port}`;
    await page.goto(`${server.url}/?kisi=${idToken}&${cloud}${memory ? '&bellek' : ''}`);
    return page;
  };

  const writer = await open();
  const reader = await open();
  const figures: Figure[] = [];
  const note = (what: string, value: number, unit: Figure['unit'] = 'ms') => {
    figures.push({ what, value: Math.round(value), unit });
  };

  await timeOfWrite(writer, [reader]);
  const alone = await repeat(50, () => timeOfWrite(writer, [reader]));
  note('one write seen by a second person, median', median(alone));
  note('the same, slowest of 50', Math.max(...alone));

  note(`${documentsInList} documents written by the server`, fillList(server.store));
  const listed = await timeOfList(reader);
  note(`${documentsInList} documents, first list, memory only`, listed.confirmed);
  const besideList = await repeat(50, () => timeOfWrite(writer, [reader]));
  note(`one write, the second person watches ${documentsInList} documents, median`, median(besideList));

  const lasting = await open(false);
  note(`${documentsInList} documents, first list, kept on the phone`, (await timeOfList(lasting)).confirmed);
  await lasting.evaluate(() => new Promise((resolve) => setTimeout(resolve, 2_000)));
  await lasting.reload();
  const { first, confirmed } = await timeOfList(lasting);
  note('the same after a reload, from the phone', first);
  note('the same after a reload, confirmed by the server', confirmed);

  const crowd = await Promise.all(Array.from({ length: 20 }, () => open()));
  await timeOfWrite(writer, crowd);
  note(
    'one write seen by the last of 20, median',
    median(await repeat(20, () => timeOfWrite(writer, crowd))),
  );
  note('memory of the server, this measuring included', process.memoryUsage().rss / 1e6, 'MB');
  return figures;
}

function fillList(store: Awaited<ReturnType<typeof startServer>>['store']): number {
  const started = performance.now();
  for (let from = 0; from < documentsInList; from += 500) {
    const writes = Array.from({ length: 500 }, (_, index) => ({
      update: {
        name: `${database}/${folderOfList}/k${from + index}`,
        fields: {
          ad: { stringValue: `Müşteri ${from + index} Şahin` },
          adres: { stringValue: 'Atatürk Mahallesi, Çiçek Sokağı 12/3, Kadıköy, İstanbul' },
          n: { integerValue: String(from + index) },
          not: { stringValue: 'Kombi yılda bir bakım ister; anahtar komşuda. '.repeat(4) },
        },
      },
    }));
    store.commit(writes, { quiet: true });
  }
  return performance.now() - started;
}

/** From the call in one browser page to the event in the last of the others. */
async function timeOfWrite(writer: Page, readers: Page[]): Promise<number> {
  const path = `users/patron/iscilik/fiyatlar`;
  const value = Math.random();
  const seen = readers.map((page) =>
    page.evaluate(
      ([document, awaited]) =>
        new Promise<number>((resolve) => {
          const { db, doc, onSnapshot } = window.client;
          window.client.stop?.();
          window.client.stop = onSnapshot(doc(db, document), (snapshot) => {
            if (snapshot.get('n') === awaited) resolve(performance.timeOrigin + performance.now());
          });
        }),
      [path, value] as const,
    ),
  );
  // All have begun to listen.
  await Promise.all(
    readers.map((page) => page.evaluate(() => new Promise((ready) => setTimeout(ready, 100)))),
  );
  const started = await writer.evaluate(
    ([document, n]) => {
      window.client.set(document, n);
      return performance.timeOrigin + performance.now();
    },
    [path, value] as const,
  );
  return Math.max(...(await Promise.all(seen))) - started;
}

/** Until the first documents are there, and until the server has said that these are all. */
const timeOfList = (page: Page) =>
  page.evaluate(
    ([path, count]) =>
      new Promise<{ first: number; confirmed: number }>((resolve) => {
        const { collection, db, onSnapshot } = window.client;
        const started = performance.now();
        let first = 0;
        onSnapshot(collection(db, path), { includeMetadataChanges: true }, ({ metadata, size }) => {
          if (size < count) return;
          first ||= performance.now() - started;
          if (!metadata.fromCache) resolve({ first, confirmed: performance.now() - started });
        });
      }),
    [folderOfList, documentsInList] as const,
  );

async function repeat(times: number, measureOne: () => Promise<number>): Promise<number[]> {
  const values: number[] = [];
  while (values.length < times) values.push(await measureOne());
  return values;
}

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]!;
