import type { Content, TableCell } from 'pdfmake/interfaces';
import { pdfBusinessLogo } from '#/kit/pdf/pdfBusinessLogo';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { buildPdfPageNumber, pdfCompanyDocumentsLine, pdfTaxLine } from '#/kit/pdf/pdfTexts';
import type { PageContext } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { formatPhoneTr } from '#/kit/text/phones';
import { serviceTypeLabel } from '#/model/serviceFormTexts';
import { businessDisplayName, type ServicePriceEntry, type UserRecord } from '#/model/user';
import type { PrintedPriceList } from '#/quotes/prices/buildPriceListPdf';

/** How close the rows stand. */
export interface PriceListDensity {
  padding: number;
  fontSize: number;
}

export const priceListBody = (
  { business, entries, validFrom }: PrintedPriceList,
  density: PriceListDensity,
): Content[] => [
  sender(business),
  {
    text: 'HİZMET FİYAT LİSTESİ',
    bold: true,
    fontSize: 22,
    color: pdfColors.gold,
    margin: [0, 22, 0, 4],
  },
  {
    text: `Fiyatlara tüm vergiler dahildir.${validFrom ? ` Yürürlük: ${formatDateDdMmYyyy(validFrom)}` : ''}`,
    color: pdfColors.grey,
    margin: [0, 0, 0, 14],
  },
  entries.length > 0
    ? priceTable(entries, density)
    : { text: 'Hizmet fiyatları için QR kodu okutun.', fontSize: 13 },
];

const sender = (business: UserRecord): Content => ({
  columns: [
    pdfBusinessLogo(business),
    {
      width: '*',
      stack: [
        { text: businessDisplayName(business), bold: true, fontSize: 18 },
        { text: serviceTypeLabel(business), color: pdfColors.gold },
        ...pdfCompanyDocumentsLine(business),
        ...(business.firmaTel ? [formatPhoneTr(business.firmaTel)] : []),
        ...(business.firmaAdres ? [{ text: business.firmaAdres, color: pdfColors.grey }] : []),
        ...pdfTaxLine(business, 10),
      ],
    },
  ],
  columnGap: 12,
});

function priceTable(entries: readonly ServicePriceEntry[], { padding, fontSize }: PriceListDensity): Content {
  const head = (text: string, alignment: 'left' | 'right' = 'left'): TableCell => ({
    text,
    alignment,
    fontSize: 10,
    color: pdfColors.grey,
  });
  const rows = entries.map(({ ad, birim, fiyat }): TableCell[] => [
    { text: ad, fontSize },
    { text: birim, fontSize },
    { text: formatTl(fiyat), fontSize, bold: true, alignment: 'right', noWrap: true },
  ]);
  const shares = [5, 1.4, 2];
  const whole = shares.reduce((sum, share) => sum + share);
  return {
    table: {
      headerRows: 1,
      keepWithHeaderRows: 1,
      dontBreakRows: true,
      widths: shares.map((share) => `${(100 * share) / whole}%`),
      body: [[head('Hizmet'), head('Birim'), head('Fiyat', 'right')], ...rows],
    },
    layout: {
      hLineWidth: (line) => (line === 0 ? 0 : line === 1 ? 1.5 : 1),
      hLineColor: (line) => (line === 1 ? pdfColors.gold : pdfColors.rule),
      vLineWidth: () => 0,
      paddingLeft: () => 8,
      paddingRight: () => 8,
      paddingTop: () => padding,
      // The rule below is a point high.
      paddingBottom: () => padding - 1,
    },
  };
}

const frame = { width: 507.28, height: 127, padding: 14 };
const inside = frame.height - 2 * frame.padding;

/** The code that leads to the list as it is today. */
export const priceListFooter = (link: string, context: PageContext): Content => ({
  stack: [
    {
      canvas: [
        {
          type: 'rect',
          x: 0.5,
          y: 0.5,
          w: frame.width - 1,
          h: frame.height - 1,
          r: 10,
          lineWidth: 1,
          lineColor: pdfColors.rule,
        },
      ],
    },
    {
      // Over the frame.
      margin: [frame.padding, frame.padding - frame.height, frame.padding, 0],
      columns: [
        // A dot of the code is a whole number of points: three, for an address of usual length.
        { width: 'auto', qr: link, eccLevel: 'L', fit: inside, verticalAlignment: 'middle' },
        {
          width: '*',
          verticalAlignment: 'middle',
          stack: [
            { text: 'Güncel liste ve yedek parça fiyatları', bold: true, fontSize: 13 },
            { text: 'Telefonunuzun kamerasıyla okutun.', color: pdfColors.grey, margin: [0, 4, 0, 4] },
            { text: link, fontSize: 9, color: pdfColors.grey },
          ],
        },
        // As high as the frame, so that the others stand in its middle.
        { width: 1, svg: `<svg width="1" height="${inside}"></svg>` },
      ],
      columnGap: 16,
    },
    { ...buildPdfPageNumber(context), alignment: 'right', margin: [0, frame.padding + 4, 0, 0] },
  ],
  margin: [0, 12, 0, 0],
});
