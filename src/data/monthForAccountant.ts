import { loadExportPart } from '#/data/loadExportPart';
import { between, type FieldFilter, type Read, readList } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { groupsOf } from '#/kit/groupsOf';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import type { CollectionName } from '#/model/collections';
import { job } from '#/model/job';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { quote } from '#/model/quote';
import { supplier } from '#/model/supplier';
import { supplierMovement } from '#/model/supplierMovement';

/**
 * A month's books, cancelled entries among them. Only what the server has counts: a phone may hold a part, and
 * nobody would see that from the file. What couldn't be read is empty and named.
 */
export async function loadPeriodReportData(repository: DataRepository, start: Date, end: Date) {
  const missingParts: string[] = [];
  const part = <T>(name: string, list: CollectionName, read: Read<T>, filters: FieldFilter[]) =>
    loadExportPart(
      name,
      () => readList({ path: repository.path(list), filters }, read, 'server'),
      missingParts,
    );
  const inMonth = between('tarih', start, end);
  // Elsewhere the money is on the jobs: there an accepted offer is no sale.
  const salesPart = async (filters: FieldFilter[]) =>
    repository.isBusinessAccount ? part('Satışlar', 'teklifler', quote.read, filters) : [];
  const [collections, movements, jobs, sales, invoices, supplierMovements, suppliers] = await Promise.all([
    part('Tahsilatlar', 'tahsilatlar', collection.read, inMonth),
    part('Kasa', 'kasa', cashMovement.read, inMonth),
    part('İşler', 'isler', job.read, inMonth),
    salesPart([['durum', '==', 'kabul'], ...between('sonucTarihi', start, end)]),
    part('Alış faturaları', 'alisFaturalari', purchaseInvoice.read, inMonth),
    part('Toptancı carisi', 'tedarikciHareketleri', supplierMovement.read, inMonth),
    part('Toptancılar', 'tedarikciler', supplier.read, []),
  ]);
  // Work is often done in the month after the customer's yes.
  const visits = [...new Set(jobs.flatMap(({ randevuId }) => randevuId ?? []))];
  const salesOfJobs = await Promise.all(
    groupsOf(visits, 30).map((some) => salesPart([['randevuId', 'in', some]])),
  );
  return {
    start,
    end,
    collections,
    movements,
    jobs,
    sales,
    /** Of any month: those from which this month's jobs came. */
    salesOfJobs: salesOfJobs.flat(),
    invoices,
    supplierMovements,
    suppliers,
    missingParts: [...new Set(missingParts)],
  };
}
export type PeriodReportData = Awaited<ReturnType<typeof loadPeriodReportData>>;
