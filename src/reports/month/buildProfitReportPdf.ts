import type { Content } from 'pdfmake/interfaces';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { writePdf } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { businessDisplayName, type UserRecord } from '#/model/user';
import type { ProfitReportFigures } from '#/reports/month/computeProfitFigures';
import { profitExplanation, profitReport, type ReportRow, workSummary } from '#/reports/month/profitReport';

/** The month on one page, for the file and for whoever has to see it. */
export function buildProfitReportPdf(
  business: UserRecord,
  figures: ProfitReportFigures,
  now: Date,
): Promise<Uint8Array<ArrayBuffer>> {
  const { work, notes, warnings, cash, cashNotes } = profitReport(figures, business, formatTl);
  return writePdf({
    title: `Rapor - ${figures.label}`,
    author: businessDisplayName(business),
    sections: [
      {
        margins: [40, 40, 40, 40],
        letterhead: buildPdfHeader(business, 'Aylık rapor', [figures.label], { showServiceLine: false }),
        footer: { content: () => explanation(now) },
        body: [
          heading('Kâr'),
          {
            text: workSummary(figures.jobs, figures.salesCount),
            color: pdfColors.grey,
            margin: [0, 0, 0, 4],
          },
          ...work.map((row) => amountRow(row)),
          ...notes.map(greyNote),
          pdfRule(0.5, pdfColors.grey),
          amountRow({ label: 'Kâr', amount: figures.profit }, true),
          ...warnings.map(greyNote),
          heading('Nakit akışı'),
          ...cash.map((row) => amountRow(row)),
          pdfRule(0.5, pdfColors.grey),
          amountRow({ label: 'Net (gelir - gider)', amount: figures.money.net }, true),
          ...cashNotes.map(greyNote),
        ],
      },
    ],
  });
}

const heading = (text: string): Content => ({ text, bold: true, fontSize: 13, margin: [0, 18, 0, 4] });
const greyNote = (text: string): Content => ({
  text,
  fontSize: 9,
  color: pdfColors.grey,
  margin: [0, 0, 0, 4],
});

const amountRow = ({ label, amount }: ReportRow, bold = false): Content => ({
  columns: [
    { width: '*', text: label, bold },
    { width: 'auto', text: `${amount < 0 ? '-' : ''}${formatTl(Math.abs(amount))}`, bold },
  ],
  columnGap: 12,
  margin: [0, 5, 0, 5],
});

const explanation = (now: Date): Content => ({
  stack: [
    greyNote(`${profitExplanation}. Resmî kayıtlar mali müşavirin programındadır.`),
    {
      text: `Ortafel · ${formatDateDdMmYyyy(now)} tarihinde hazırlandı`,
      fontSize: 8,
      color: pdfColors.grey,
    },
  ],
});
