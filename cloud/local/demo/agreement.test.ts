import { expect, test } from 'vitest';
import { isQuoteDraftOrSent } from '#/model/quote';
import { demoCompany } from '#cloud/local/demo/company';
import { readableFields } from '#cloud/local/documents/plainValues';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const watched = [
  'teklifler',
  'isler',
  'randevular',
  'malzemeTalepleri',
  'stok',
  'tahsilatlar',
  'kasa',
  'tedarikciHareketleri',
  'alisFaturalari',
  'satinAlmalar',
  'sozlesmeler',
  'atolyeKayitlari',
  'personelHareketleri',
];

/** Of the firm's thousands of records some are enough; who works alone has few. */
const businesses = { patron: 7, tekkisi: 1, temsilci: 1 };

/**
 * The demo's two years were worked out by its own story, the server's triggers by the server. Where a record is
 * written again without a change, they must have nothing to add to each other.
 */
test('what the server derives agrees with two years of demo business', async () => {
  const cloud = await openTestCloud(demoCompany(new Date()));
  const touched: string[] = [];
  for (const [owner, step] of Object.entries(businesses)) {
    for (const name of watched) {
      const all = cloud.store.query({ parent: `users/${owner}`, query: { from: [{ collectionId: name }] } });
      // The costs of an open quote follow the stock, which has moved on since it was written.
      const settled = all.filter(
        ({ fields }) => !isQuoteDraftOrSent({ durum: readableFields(fields).durum as 'kabul' }),
      );
      touched.push(...settled.filter((_, index) => index % step === 0).map(({ path }) => path));
    }
  }
  const derived = new Set<string>();
  const own = new Set(touched);
  const stop = cloud.store.onCommit(({ changes, by }) => {
    for (const { path, before, after } of changes) {
      const isOwnWrite = own.has(path) && by === 'patron';
      if (!isOwnWrite && JSON.stringify(before?.fields) !== JSON.stringify(after?.fields)) derived.add(path);
    }
  });
  await cloud.write('patron', ...touched.map((path) => ({ path, merge: { dokunuldu: true } })));
  stop();
  expect([...derived]).toEqual([]);
}, 60_000);
