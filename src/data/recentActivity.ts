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
  const found = async <T extends { id: string }>(
    collection: CollectionName,
    dateFields: readonly string[],
    read: Read<T>,
    ...more: readonly FieldFilter[]
  ) => {
    const lists = dateFields.map((field) =>
      readList(
        {
          path: repository.path(collection),
          filters: [...more, [field, '>=', since]],
          order: `-${field}`,
          limit: 500,
        },
        read,
        'pastStore',
      ),
    );
    // An entry of the period that was cancelled in it is found twice.
    return once(...(await Promise.all(lists)));
  };
  const [quotes, cashEntries, collections, salaryPayments, movements, jobs, log] = await Promise.all([
    found('teklifler', ['onayTarihi', 'iptalTarihi'], quote.read),
    // Paid now may also be a bill of a month before.
    found('kasa', ['tarih', 'odendi', 'iptalTarihi'], cashMovement.read),
    found('tahsilatlar', ['iptalTarihi'], collection.read),
    found('maasOdemeleri', ['iptalTarihi'], salaryPayment.read),
    found('stokHareketleri', ['tarih'], stockMovement.read, ['tur', 'in', ['sayim', 'duzeltme']]),
    found('isler', ['iptalTarihi'], job.read),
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
  ]);
  return { quotes, cashEntries, collections, salaryPayments, movements, jobs, log };
}
export type RecentActivity = Awaited<ReturnType<typeof loadRecentActivity>>;
