import { customer } from '#/model/customer';
import type { Fields } from '#/model/writes';
import { largeBusiness } from '#cloud/local/demo/largeBusiness';
import { type Figure, median, repeat } from '#e2e/bench/figure';

const count = 5_000;

/** From documents to records, as each snapshot of a list does it. */
export async function measureRecords(): Promise<Figure> {
  const { writes } = largeBusiness(new Date(), { customers: count, cards: 0, jobs: 0 });
  const stored = writes.flatMap((write) =>
    'set' in write && write.path.includes('/musteriler/') ? [withStoredDates(write.set)] : [],
  );
  const times = await repeat(15, async () => {
    const started = performance.now();
    const now = new Date();
    for (const document of stored) customer.read('id', document, now);
    return performance.now() - started;
  });
  return { what: `${count} customers read, median`, value: median(times), goal: 50, unit: 'ms' };
}

const withStoredDates = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).map(([key, value]) => [
      key,
      value instanceof Date ? { toDate: () => value } : value,
    ]),
  );
