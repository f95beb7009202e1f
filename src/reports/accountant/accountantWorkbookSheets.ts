/*
 * Turns the records of one period into the rows of a workbook, as a map from sheet name to rows
 * with the summary first. The records are filtered and sorted once, and sums and sheets then draw
 * on the same lists, so a record left out of one is left out of the other. Amounts that count in
 * two sums are worked out in between and named in rows of their own. Nothing is loaded or saved
 * here.
 */
import type { PeriodReportData } from '#/data/monthForAccountant';
import { addDays, startOfDay } from '#/kit/text/calendar';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { sumOf } from '#/kit/text/numbers';
import { compareByDateAscending, sortedByDate } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { CellValue, SheetRows } from '#/kit/xlsx/buildXlsxWorkbook';
import { lateEntryText } from '#/model/cashMovement';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { isOutsideTurnover, jobTotal, jobWorkSummary } from '#/model/job';
import { invoiceLineTotal, type PurchaseInvoiceRecord } from '#/model/purchaseInvoice';
import { isSaleOfVisit, type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { addedVat } from '#/model/quoteBalance';
import { supplierMovementLabel } from '#/model/supplierMovement';
import { businessDisplayName, type UserRecord } from '#/model/user';

type WorkbookSheets = ReadonlyMap<string, SheetRows>;
export const summarySheet = 'Özet';

interface WorkbookContent {
  month: PeriodReportData;
  customers: readonly Pick<CustomerRecord, 'id' | 'ad' | 'tel'>[];
  business: UserRecord;
}

/** Without the hour. */
const dayOf = (date: Date | null) => (date ? startOfDay(date) : '');
/**
 * An offer written on the 1st and accepted on the 8th belongs to the 8th; its own date serves only
 * when no day of decision is recorded.
 */
const soldOn = (sale: QuoteRecord) => sale.sonucTarihi ?? sale.tarih;
/**
 * Added up from the lines, not taken as `genelToplam` less `kdvToplam`, so the three invoice sums
 * rest on separate figures of the record.
 */
const netOf = (invoice: PurchaseInvoiceRecord) => sumOf(invoice.kalemler, invoiceLineTotal);

/** A month's books as the accountant takes them over: sums first, then each kind on a sheet of its own. */
export function accountantWorkbookSheets({ month, customers, business }: WorkbookContent): WorkbookSheets {
  // `filter` makes a new array, so the sorting leaves the caller's lists as they were. Kinds of
  // record without an `iptal` field pass whole.
  const valid = <T extends { tarih: Date; iptal?: unknown }>(list: readonly T[]) =>
    list.filter(({ iptal }) => !iptal).sort(compareByDateAscending);
  const collections = valid(month.collections);
  const movements = valid(month.movements);
  // Jobs outside the turnover, an opening balance for instance, are dropped here and so are
  // missing from both the sum and the sheet.
  const jobs = valid(month.jobs).filter((one) => !isOutsideTurnover(one));
  // Sales skip `valid`, since they go by the day of sale and not by `tarih`.
  const sales = sortedByDate(month.sales, soldOn);
  const invoices = valid(month.invoices);
  const supplierMovements = valid(month.supplierMovements);

  const names = new Map(customers.map((one) => [one.id, customerDisplayName(one)]));
  // A customer goes by the name he has now, one that was deleted by that on the record.
  const customerOf = (one: { musteriId: string; musteriAd: string }) =>
    names.get(one.musteriId) ?? (one.musteriAd || '-');
  // Unlike customers, suppliers have no name to fall back on in their movements, so one not listed
  // here shows as '-'.
  const suppliers = new Map(month.suppliers.map(({ id, ad }) => [id, ad]));

  // Outside accountants add the rows up: what stands in two of them is named.
  const handedOver = sumOf(movements, (one) => (one.kaynak === 'nakitTeslimi' ? one.tutar : 0));
  // Each job counts with the smaller of its own total and its sales: 800 for a job of 800 sold at
  // 1000, 4600 for one of 7500 sold at 4600, and 0 for one without a sale. The part named as
  // counted twice thus can't exceed the job itself.
  const soldBefore = sumOf(jobs, (one) => {
    const itsSales = month.salesOfJobs.filter((sale) => isSaleOfVisit(sale, one.randevuId));
    // The work may hold more than what was sold, a contract's fee for the visit, say.
    return Math.min(jobTotal(one), sumOf(itsSales, quoteNetTotal));
  });
  // Payments by a customer's card ('pos') are part of the supplier payments too but don't pass
  // through the cash desk, so they aren't named as counted there.
  const paidFromDesk = sumOf(supplierMovements, (one) => (one.tur === 'odeme' ? one.tutar : 0));
  // Gives a list of one row or of none, so that spreading it into the sums leaves no trace when
  // there is nothing to name.
  const countedIn = (label: string, amount: number) => (amount > 0 ? [[`  · ${label}`, amount]] : []);

  // The order matters: an indented row explains the sum directly above it. Payment methods follow
  // their first use in the period, because the collections are already sorted by day. In the
  // supplier sum everything but 'alis' is a payment, so returns, which are negative purchases,
  // don't lower it.
  const sums: CellValue[][] = [
    ['Tahsilat toplamı', sumOf(collections, (one) => one.tutar)],
    ...[...new Set(collections.map((one) => one.yontem))].map((method) => [
      `  · ${method}`,
      sumOf(collections, (one) => (one.yontem === method ? one.tutar : 0)),
    ]),
    ['Kasa gelirleri', sumOf(movements, (one) => (one.gider ? 0 : one.tutar))],
    ...countedIn('Nakit teslimi (tahsilatta sayıldı)', handedOver),
    ['Kasa giderleri', sumOf(movements, (one) => (one.gider ? one.tutar : 0))],
    ...(business.isletme ? [['Satışlar (kabul edilen teklifler)', sumOf(sales, quoteNetTotal)]] : []),
    ['Biten işler', sumOf(jobs, jobTotal)],
    ...countedIn('Satıştan gelen (satışlarda sayıldı)', soldBefore),
    ['Alış faturaları (KDV hariç)', sumOf(invoices, netOf)],
    ['Alış faturaları KDV', sumOf(invoices, (one) => one.kdvToplam)],
    ['Alış faturaları (genel toplam)', sumOf(invoices, (one) => one.genelToplam)],
    ['Toptancıya ödeme', sumOf(supplierMovements, (one) => (one.tur === 'alis' ? 0 : one.tutar))],
    ...countedIn('Kasadan ödenen (kasa giderlerinde sayıldı)', paidFromDesk),
  ];

  // Insertion order is the order of the map's sheets. The sales sheet hangs on the same `isletme`
  // as the sales sum above, so the two come and go together. Sheets without records keep their
  // header row. What remains of a job is held at 0, so 1200 paid for 1000 doesn't show as -200.
  return new Map<string, SheetRows>([
    [summarySheet, [['Kalem', 'Tutar (TL)'], ...headRows(month, business), ...sums]],
    [
      'Tahsilatlar',
      [
        ['Tarih', 'Müşteri', 'Tutar', 'Yöntem', 'Toptancı (POS)'],
        ...collections.map((one) => [
          dayOf(one.tarih),
          customerOf(one),
          one.tutar,
          one.yontem,
          one.tedarikciAd,
        ]),
      ],
    ],
    [
      'Kasa',
      [
        ['Tarih', 'Tür', 'Kategori', 'Açıklama', 'Tutar'],
        ...movements.map((one) => [
          dayOf(one.tarih),
          one.gider ? 'Gider' : 'Gelir',
          one.kategori,
          // The bank's papers may have it on another day than the books.
          joinNonBlankWithDot([one.aciklama, lateEntryText(one, formatDateDdMmYyyy)]),
          one.tutar,
        ]),
      ],
    ],
    ...(business.isletme ? [['Satışlar', salesRows(sales, customerOf)] as const] : []),
    [
      'İşler',
      [
        ['Tarih', 'Form no', 'Müşteri', 'İş', 'Tutar', 'Alınan', 'Kalan'],
        ...jobs.map((one) => [
          dayOf(one.tarih),
          one.formNo === null ? '' : String(one.formNo),
          customerOf(one),
          jobWorkSummary(one),
          jobTotal(one),
          one.odenen,
          Math.max(jobTotal(one) - one.odenen, 0),
        ]),
      ],
    ],
    [
      'Alış faturaları',
      [
        ['Tarih', 'Toptancı', 'Fatura no', 'KDV hariç', 'KDV', 'Genel toplam'],
        ...invoices.map((one) => [
          dayOf(one.tarih),
          one.tedarikciAd,
          one.faturaNo,
          netOf(one),
          one.kdvToplam,
          one.genelToplam,
        ]),
      ],
    ],
    [
      'Toptancı carisi',
      [
        ['Tarih', 'Toptancı', 'Hareket', 'Tutar', 'Açıklama', 'Vade'],
        ...supplierMovements.map((one) => [
          dayOf(one.tarih),
          suppliers.get(one.tedarikciId) ?? '-',
          supplierMovementLabel(one),
          one.tutar,
          one.aciklama,
          dayOf(one.vade),
        ]),
      ],
    ],
  ]);
}

/**
 * Gets `customerOf` handed in because that function relies on the names gathered by the caller.
 * Header and rows match by position alone, so a new column has to go into both at the same place.
 */
function salesRows(sales: readonly QuoteRecord[], customerOf: (sale: QuoteRecord) => string): SheetRows {
  return [
    [
      'Tarih',
      'Teklif no',
      'Müşteri',
      'Açıklama',
      'Tutar',
      'Eklenen KDV',
      'Alınan',
      'Fatura türü',
      'Fatura no',
      'Fatura tarihi',
    ],
    ...sales.map((one) => [
      dayOf(soldOn(one)),
      quoteNumberLabel(one),
      customerOf(one),
      one.aciklama,
      quoteNetTotal(one),
      addedVat(one),
      one.odenen,
      one.faturaTuru,
      one.faturaNo,
      dayOf(one.faturaTarihi),
    ]),
  ];
}

/** Whose books these are, of when, and what is missing in them. */
function headRows({ start, end, missingParts }: PeriodReportData, business: UserRecord): CellValue[][] {
  const { vergiNo, vergiDairesi } = business;
  // False when nothing is missing; it becomes '' below and the row then falls away.
  const missing = missingParts.length > 0 && `Eksik döküm: ${missingParts.join(', ')} okunamadı`;
  // The period's end is exclusive, so a day is taken off to print its last day: 1 December gives
  // 30.11.2026.
  const rows: CellValue[][] = [
    ['Firma', businessDisplayName(business).trim()],
    ['Vergi no', vergiNo],
    ['Vergi dairesi', vergiDairesi],
    ['Uyarı', missing || ''],
    ['Dönem', `${formatDateDdMmYyyy(start)} - ${formatDateDdMmYyyy(addDays(end, -1))}`],
  ];
  // Rows with an empty value are dropped, so a business without a tax number has no blank line for
  // it.
  return rows.filter(([, value]) => value !== '');
}
