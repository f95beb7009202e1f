import type { DataRepository } from '#/data/repository';
import { customer } from '#/model/customer';
import { job, jobToMap, openingBalance } from '#/model/job';
import type { Write } from '#/model/writes';
import type { CustomerImportRow } from '#/reports/import/customers/customerRows';

/** What is written together, with the ids that an undo needs. */
export interface CustomerImportBatch {
  writes: Write[];
  customerIds: string[];
}

const fullFrom = 200;

interface CustomerImport {
  rows: readonly CustomerImportRow[];
  withBalances: boolean;
  repository: DataRepository;
  now: Date;
  newId: () => string;
}

/** A customer and what he owes always arrive together. */
export function customerImportBatches(wanted: CustomerImport): CustomerImportBatch[] {
  const { rows, withBalances, repository, now, newId } = wanted;
  const batches: CustomerImportBatch[] = [];
  const importId = newId();
  for (const [place, row] of rows.entries()) {
    let batch = batches.at(-1);
    if (!batch || batch.writes.length >= fullFrom) {
      batch = { writes: [], customerIds: [] };
      batches.push(batch);
    }
    const customerId = newId();
    batch.customerIds.push(customerId);
    batch.writes.push({
      path: repository.path('musteriler', customerId),
      set: customerFields(row, importId, new Date(now.getTime() - place)),
    });
    if (!withBalances || row.balance < 1) continue;
    batch.writes.push({
      path: repository.path('isler', newId()),
      set: openingDebt(customerId, row.balance, repository.actorName, now),
    });
  }
  return batches;
}

/** The list shows the latest first, and so the file's order. */
function customerFields(row: CustomerImportRow, aktarimId: string, time: Date) {
  const { ad, tel, adres, not, isletme } = row;
  const fields = { ad, tel, adres, not, isletme, aktarimId, olusturma: time, guncelleme: time };
  return customer.whole(customer.read('', fields, time));
}

function openingDebt(musteriId: string, balance: number, yapan: string, now: Date) {
  const debt = { musteriId, tarih: now, not: openingBalance, iscilik: balance, cari: true, yapan };
  return { ...jobToMap(job.read('', debt, now)), odenen: 0, kalan: balance };
}
