/*
 * Builds the table of goods on the service form, in one of two shapes. Without prices it lists
 * names and quantities; with them it adds labour and closes with the sums, or for a cancelled job
 * with the notice that nothing is owed.
 */
import type { Content } from 'pdfmake/interfaces';
import type { ServiceForm } from '#/field/formpdf/buildServiceFormPdf';
import { buildPdfTable } from '#/kit/pdf/buildPdfTable';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pricedLineColumns, pricedLineRow } from '#/kit/pdf/pdfPricedLines';
import { pdfVatNote } from '#/kit/pdf/pdfTexts';
import { formatTl } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { jobBalanceDue, jobTotal } from '#/model/job';

/** Material and labour; with prices unless the form has none. */
export function serviceFormGoods(form: ServiceForm): Content {
  const { job, withoutPrices } = form;
  if (withoutPrices) {
    const rows = job.malzemeler.map((line) => [line.ad, formatQuantityWithUnit(line.birim, line.miktar)]);
    return buildPdfTable({
      columns: [
        { title: 'Kalem', share: 5 },
        { title: 'Miktar', share: 2, alignRight: true },
      ],
      rows: rows.length > 0 ? rows : [['Malzeme yazılmadı', '']],
    });
  }
  // Labour gets a row when it costs something, or when there are no materials, so the priced table
  // isn't left without rows; such a job may show labour of 0.
  const hasLabour = job.iscilik > 0 || job.malzemeler.length === 0;
  return buildPdfTable({
    columns: pricedLineColumns,
    rows: [
      ...job.malzemeler.map(pricedLineRow),
      ...(hasLabour ? [['İşçilik', '', '', formatTl(job.iscilik)]] : []),
    ],
    closing: job.iptal ? nothingToPay(form) : totals(form),
  });
}

/**
 * Names what was received only if it is more than 0, and gives no total or balance.
 */
const nothingToPay = ({ job }: ServiceForm): Content => ({
  stack: [
    { text: 'Bu iş iptal edildi; ücret istenmez.', bold: true, fontSize: 11, color: pdfColors.cancelled },
    ...(job.odenen > 0 ? [`Alınan: ${formatTl(job.odenen)}`] : []),
  ],
  alignment: 'right',
  margin: [0, 6, 5, 0],
});

function totals({ job, business }: ServiceForm): Content {
  // The balance is printed only while something is owed: 1,650 less 1,000 shows 650, and a job
  // paid in full has no such row.
  const due = jobBalanceDue(job);
  return {
    columns: [
      { width: '*', text: '' },
      {
        width: 210,
        stack: [
          totalsRow('Toplam', jobTotal(job), true),
          totalsRow('Alınan', job.odenen),
          ...(due > 0 ? [totalsRow('Kalan', due, true)] : []),
          ...pdfVatNote(business.fiyatKdv, 'right', 8),
        ],
      },
    ],
    margin: [0, 4, 5, 0],
  };
}

const totalsRow = (label: string, amount: number, emphasised = false): Content => ({
  columns: [
    // Both on one line, the amount being larger.
    { width: '*', text: label, bold: emphasised, margin: [0, emphasised ? 1.4 : 0, 0, 0] },
    { width: 'auto', text: formatTl(amount), ...(emphasised && { bold: true, fontSize: 11 }) },
  ],
  margin: [0, 3],
});
