import type { DataRepository } from '#/data/repository';
import type { AppointmentRecord } from '#/model/appointment';
import { customer, otherPhonesInNote } from '#/model/customer';
import { job, jobToMap, openingBalance } from '#/model/job';
import type { Fields, Write } from '#/model/writes';
import type { CustomerImportRow } from '#/reports/import/customers/customerRows';

/** What is written together. */
export interface CustomerImportBatch {
  writes: Write[];
  /** Who is added: an undo deletes him. */
  customerIds: string[];
  /** How many cards get what they lacked. */
  completed: number;
}

const fullFrom = 200;

interface CustomerImport {
  rows: readonly CustomerImportRow[];
  withBalances: boolean;
  /** Who goes to these customers reads on his phone what comes into their notes. */
  visits?: readonly Pick<AppointmentRecord, 'musteriId'>[];
  repository: DataRepository;
  now: Date;
  newId: () => string;
}

/** A customer and what he owes always arrive together. */
export function customerImportBatches(wanted: CustomerImport): CustomerImportBatch[] {
  const { rows, withBalances, visits = [], repository, now, newId } = wanted;
  const visited = new Set(visits.map(({ musteriId }) => musteriId));
  const added: CustomerImportBatch[] = [];
  const completed: CustomerImportBatch[] = [];
  const importId = newId();
  for (const [place, row] of rows.entries()) {
    // The list of customers shows the latest first, and so the file's order.
    const time = new Date(now.getTime() - place);
    if (row.missing) {
      const { id } = row.missing;
      const update = visited.has(id) ? withoutWords(row.missing.update) : row.missing.update;
      const batch = batchWithRoom(completed);
      batch.completed++;
      batch.writes.push({ path: repository.path('musteriler', id), update: { ...update, guncelleme: time } });
      continue;
    }
    const batch = batchWithRoom(added);
    const customerId = newId();
    batch.customerIds.push(customerId);
    batch.writes.push({
      path: repository.path('musteriler', customerId),
      set: customerFields(row, importId, time),
    });
    if (!withBalances || row.balance < 1) continue;
    batch.writes.push({
      path: repository.path('isler', newId()),
      set: openingDebt(customerId, row.balance, repository.actorName, now),
    });
  }
  // Apart from the new ones: a card that was deleted meanwhile takes its batch with it.
  return [...added, ...completed];
}

/** "Geç öder, peşin al" is for the office: nobody has decided that a technician reads it. Numbers he may need. */
function withoutWords({ not, ...update }: Fields): Fields {
  const [, numbers] = String(not ?? '').split(otherPhonesInNote);
  return numbers ? { ...update, not: otherPhonesInNote + numbers } : update;
}

function batchWithRoom(batches: CustomerImportBatch[]): CustomerImportBatch {
  const last = batches.at(-1);
  if (last && last.writes.length < fullFrom) return last;
  const batch = { writes: [], customerIds: [], completed: 0 };
  batches.push(batch);
  return batch;
}

function customerFields(row: CustomerImportRow, aktarimId: string, time: Date) {
  const { ad, tel, adres, not, isletme } = row;
  const fields = { ad, tel, adres, not, isletme, aktarimId, olusturma: time, guncelleme: time };
  return customer.whole(customer.read('', fields, time));
}

function openingDebt(musteriId: string, balance: number, yapan: string, now: Date) {
  const debt = { musteriId, tarih: now, not: openingBalance, iscilik: balance, cari: true, yapan };
  return { ...jobToMap(job.read('', debt, now)), odenen: 0, kalan: balance };
}
