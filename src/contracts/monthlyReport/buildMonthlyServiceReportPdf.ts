import type { Content } from 'pdfmake/interfaces';
import { reportSums } from '#/contracts/monthlyReport/monthlyReport';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { buildPdfTable, type PdfColumn, pdfTableCell } from '#/kit/pdf/buildPdfTable';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { buildPdfPageNumber, pdfShortName } from '#/kit/pdf/pdfTexts';
import { writePdf } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy, formatMonthYear } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { type JobRecord, jobTotal, jobWorkSummary } from '#/model/job';
import type { DoneWork } from '#/model/jobOfVisit';
import { businessDisplayName, type UserRecord } from '#/model/user';

interface MonthlyServiceReport {
  /** Its first day. */
  month: Date;
  customer: CustomerRecord;
  business: UserRecord;
  /** The work of the month, oldest first. */
  jobs: readonly DoneWork[];
  /** By device id. */
  deviceLabels: ReadonlyMap<string, string>;
}

/** What was done for a customer in a month, and what he owes for it. */
export function buildMonthlyServiceReportPdf(report: MonthlyServiceReport): Promise<Uint8Array<ArrayBuffer>> {
  const { customer, business } = report;
  const firm = businessDisplayName(business);
  const month = formatMonthYear(report.month);
  return writePdf({
    title: `Servis raporu ${month}`,
    author: firm,
    fontSize: 9.5,
    sections: [
      {
        margins: [36, 36, 36, 32],
        letterhead: buildPdfHeader(business, 'Servis raporu', [month]),
        runningHeader: {
          height: 20,
          content: () => ({
            text: `${pdfShortName(firm)} · ${pdfShortName(customerDisplayName(customer))} · ${month}`,
            fontSize: 9,
            color: pdfColors.grey,
            maxHeight: 11,
          }),
        },
        footer: {
          height: 18,
          content: (context) => ({
            ...buildPdfPageNumber(context),
            alignment: 'right',
            margin: [0, 8, 0, 0],
          }),
        },
        body: [customerBlock(customer), ...work(report)],
      },
    ],
  });
}

const customerBlock = (customer: CustomerRecord): Content => ({
  stack: [
    { text: customerDisplayName(customer), bold: true, fontSize: 12.5 },
    ...(customer.adres ? [{ text: customer.adres, color: pdfColors.grey }] : []),
  ],
  margin: [0, 10, 0, 12],
});

const columns: PdfColumn[] = [
  { title: 'Tarih', share: 15 },
  { title: 'Form', share: 8 },
  { title: 'Yapılan iş', share: 24 },
  { title: 'Cihaz', share: 24 },
  { title: 'Tutar', share: 12, alignRight: true },
  { title: 'Ödeme', share: 17, alignRight: true },
];

function work({ jobs, deviceLabels }: MonthlyServiceReport): Content[] {
  if (jobs.length === 0) return ['Bu ay yapılan iş yok.', sums(jobs)];
  const rows = jobs.map((job) => [
    formatDateDdMmYyyy(job.tarih),
    job.formNo ? String(job.formNo).padStart(4, '0') : '-',
    jobWorkSummary(job),
    job.cihazBaslik || deviceLabels.get(job.cihazId ?? '') || '-',
    ...(job.visit ? ['-', '-'] : [formatTl(jobTotal(job)), payment(job)]),
  ]);
  return [buildPdfTable({ columns, rows, closing: sums(jobs) })];
}

function payment(job: JobRecord): string | Content {
  const open = jobTotal(job) - job.odenen;
  if (open <= 0) return 'Ödendi';
  return pdfTableCell(`Kalan ${formatTl(open)}`, {
    bold: true,
    alignRight: true,
    color: pdfColors.cancelled,
  });
}

/** Of the work whose amount the customer reads above: what a sale or contract has charged him says nothing here. */
function sums(jobs: readonly DoneWork[]): Content {
  const priced = jobs.filter(({ visit }) => !visit);
  const { total, paid, open } = reportSums(priced);
  const block = { alignment: 'right' as const, margin: [0, 12, 5, 0] as [number, number, number, number] };
  if (priced.length === 0 && jobs.length > 0) return { ...block, stack: [`${jobs.length} iş`] };
  const counted = priced.length < jobs.length ? 'Tutarı yazılı ' : '';
  return {
    ...block,
    stack: [
      `${counted}${priced.length} iş · toplam ${formatTl(total)}`,
      `Alınan ${formatTl(paid)}`,
      { text: `Kalan ${formatTl(open)}`, bold: true, fontSize: 11 },
    ],
  };
}
