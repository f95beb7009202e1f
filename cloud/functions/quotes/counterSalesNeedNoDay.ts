import { isRetailSale, type QuoteRecord } from '#/model/quote';
import type { Fields } from '#/model/writes';
import { type Daily, forEachBusiness } from '#cloud/functions/daily';
import { inTransaction } from '#cloud/functions/outcome';
import type { Reader } from '#cloud/functions/reader';

// Phones find the sales that wait for their day by `randevuId` null. A counter sale never gets one: with '', which reads
// as null, it is left out, and nobody reads years of them every morning.
const needsNoDay: Fields = { randevuId: '' };

/** Looks at what is stored now: an event may come late. */
export const withoutDay = async (one: QuoteRecord, path: string, read: Reader): Promise<Fields> =>
  isRetailSale(one) && one.durum === 'kabul' && (await read.document(path))?.randevuId === null
    ? needsNoDay
    : {};

const atOnce = 400;

/** Sales from before the server did so, and those that come back from such a backup. */
export const olderCounterSales: Daily = {
  name: 'tezgahSatislari',
  at: '04:30',
  bringsUpToDate: true,
  async run(cloud) {
    await forEachBusiness(cloud, async (root) => {
      const markSome = async (read: Reader) => {
        const found = await read.list(`${root}/teklifler`, (all) =>
          all
            .where('tur', '==', 'perakende')
            .where('durum', '==', 'kabul')
            .where('randevuId', '==', null)
            .limit(atOnce),
        );
        return { writes: found.map(({ path }) => ({ path, update: needsNoDay })) };
      };
      while ((await inTransaction(cloud, markSome)).writes.length === atOnce);
    });
  },
};
