import { type FieldFilter, type Read, readList } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { once } from '#/kit/text/order';
import { activityLogEntry } from '#/model/activityLogEntry';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import type { CollectionName } from '#/model/collections';
import { job } from '#/model/job';
import { salaryPayment } from '#/model/olderPayments';
import { quote } from '#/model/quote';
import { stockMovement } from '#/model/stockMovement';

/** What the activity log is asked for, by the list that opens with it. */
export const loggedEvents = {
  stok: ['stok.fiyat', 'stok.arsiv'],
  toptanci: ['toptanci.yeni', 'toptanci.vkn'],
  satinalma: ['satinalma.fark', 'satinalma.iptal'],
} as const;

/**
 * What others did in the business since a day that its owner may want to look at. All or nothing, and from the
 * server: a summary of what this phone happens to have would calm him for no reason. When there is too much, the
 * oldest is left out.
 */
export async function loadRecentActivity(repository: DataRepository, since: Date) {
  const found = <T>(
    collection: CollectionName,
    dateField: string,
    read: Read<T>,
    ...more: readonly FieldFilter[]
  ) =>
    readList(
      {
        path: repository.path(collection),
        filters: [...more, [dateField, '>=', since]],
        order: `-${dateField}`,
        limit: 500,
      },
      read,
      'pastStore',
    );
  const [
    approved,
    cash,
    paidCash,
    cancelledCash,
    collections,
    salaryPayments,
    movements,
    log,
    cancelledQuotes,
    jobs,
  ] = await Promise.all([
    found('teklifler', 'onayTarihi', quote.read),
    found('kasa', 'tarih', cashMovement.read),
    // A bill of a month before that was paid now.
    found('kasa', 'odendi', cashMovement.read),
    found('kasa', 'iptalTarihi', cashMovement.read),
    found('tahsilatlar', 'iptalTarihi', collection.read),
    found('maasOdemeleri', 'iptalTarihi', salaryPayment.read),
    found('stokHareketleri', 'tarih', stockMovement.read, ['tur', 'in', ['sayim', 'duzeltme']]),
    readList(
      {
        path: 'islemGecmisi',
        filters: [
          ['isletmeUid', '==', repository.businessId],
          ['olay', 'in', Object.values(loggedEvents).flat()],
          ['tarih', '>=', since],
        ],
        order: '-tarih',
        limit: 500,
      },
      activityLogEntry.read,
      'pastStore',
    ),
    found('teklifler', 'iptalTarihi', quote.read),
    found('isler', 'iptalTarihi', job.read),
  ]);
  return {
    // An entry of the period that was cancelled in it is found twice.
    quotes: once(approved, cancelledQuotes),
    cashEntries: once(cash, paidCash, cancelledCash),
    collections,
    salaryPayments,
    movements,
    log,
    jobs,
  };
}
export type RecentActivity = Awaited<ReturnType<typeof loadRecentActivity>>;
