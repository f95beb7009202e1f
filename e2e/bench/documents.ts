import type { Browser, Page } from 'playwright-core';
import type { Write } from '#/model/writes';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { serveClients } from '#e2e/bench/clients';
import { type Figure, median, repeat } from '#e2e/bench/figure';
import { startCloud } from '#e2e/bench/startCloud';

const documentsInList = 5_000;
/** Small documents near the root, as in the trial that the aims come from: the client compares long names slowly. */
const smallOnes = 'meslekler';
/** Records of a business as they are: three levels deep, half a kilobyte each. */
const records = 'users/patron/kontrolListeleri';

/** How soon people see each other's work, measured with the real client in the real browser, rules included. */
export async function measureDocuments(browser: Browser): Promise<Figure[]> {
  const clients = await serveClients(browser);
  const { writes, userNames } = buildBusiness({ owner: 'patron', profile: { isletme: true } });
  const cloud = await startCloud({ userNames, writes: [...writes, ...longLists()] });
  try {
    return await measure((memory) => clients.open(cloud, 'patron', memory), cloud.memory);
  } finally {
    await Promise.all(browser.contexts().map((one) => one.close()));
    await Promise.all([cloud.stop(), clients.stop()]);
  }
}

const longLists = () =>
  Array.from({ length: documentsInList }, (_, n): Write[] => [
    { path: `${smallOnes}/k${n}`, set: { n } },
    {
      path: `${records}/k${n}`,
      set: {
        ad: `Müşteri ${n} Şahin`,
        adres: 'Atatürk Mahallesi, Çiçek Sokağı 12/3, Kadıköy, İstanbul',
        n,
        not: 'Kombi yılda bir bakım ister; anahtar komşuda. '.repeat(4),
      },
    },
  ]).flat();

async function measure(open: (memory?: boolean) => Promise<Page>, memory: () => number): Promise<Figure[]> {
  const writer = await open();
  const reader = await open();
  const figures: Figure[] = [];
  const note = (what: string, value: number, goal?: number, unit: Figure['unit'] = 'ms') =>
    figures.push({ what, value, goal, unit });

  await timeOfWrite(writer, [reader]);
  const alone = await repeat(50, () => timeOfWrite(writer, [reader]));
  note('one write seen by a second person, median', median(alone), 25);
  note('the same, slowest of 50', Math.max(...alone), 40);

  const { confirmed: listed } = await timeOfList(reader, smallOnes);
  note(`first list of ${documentsInList} small documents, memory only`, listed, 700);
  const besideList = await repeat(50, () => timeOfWrite(writer, [reader]));
  note('one write, the second person watching that list, median', median(besideList), 24);
  const small = await timesOfKeptList(open, smallOnes);
  note('first list, kept on the phone', small.kept, 2_400);
  note('the same after a reload, from the phone', small.fromPhone, 400);
  note('the same after a reload, confirmed by the server', small.confirmed, 550);

  const business = await timesOfKeptList(open, records);
  note(`first list of ${documentsInList} records of a business, kept on the phone`, business.kept);
  note('the same after a reload, from the phone', business.fromPhone);

  const crowd: Page[] = [];
  while (crowd.length < 20) crowd.push(await open());
  await timeOfWrite(writer, crowd);
  const byLast = await repeat(20, () => timeOfWrite(writer, crowd));
  note('one write seen by the last of 20, median', median(byLast), 50);
  note('memory of the server with them', memory(), 150, 'MB');
  return figures;
}

/** From the call in one browser page to the event in the last of the others. */
async function timeOfWrite(writer: Page, readers: Page[]): Promise<number> {
  const path = 'users/patron/iscilik/fiyatlar';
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

/** Medians of three phones. */
async function timesOfKeptList(open: (memory: boolean) => Promise<Page>, list: string) {
  const kept: number[] = [];
  const fromPhone: number[] = [];
  const confirmed: number[] = [];
  while (kept.length < 3) {
    const page = await open(false);
    kept.push((await timeOfList(page, list)).confirmed);
    await page.waitForTimeout(2_000);
    await page.reload();
    const again = await timeOfList(page, list);
    fromPhone.push(again.first);
    confirmed.push(again.confirmed);
    await page.context().close();
  }
  return { kept: median(kept), fromPhone: median(fromPhone), confirmed: median(confirmed) };
}

/** Until the first documents are there, and until the server has said that these are all. */
const timeOfList = (page: Page, list: string) =>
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
    [list, documentsInList] as const,
  );
