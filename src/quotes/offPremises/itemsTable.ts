import type { Content, Size, TableCell } from 'pdfmake/interfaces';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfVatNote } from '#/kit/pdf/pdfTexts';
import { tieToLastRow } from '#/kit/pdf/tieToLastRow';
import { formatTl } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { lineAmount } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { type UserRecord, vatChoiceOf } from '#/model/user';
import { beige, type OffPremisesSale } from '#/quotes/offPremises/parts';

export function itemsTable({ quote, business }: OffPremisesSale): Content {
  const head = row('Mal / hizmet', 'Miktar', 'Tutar').map((cell) => ({
    ...(cell as object),
    bold: true,
    color: pdfColors.grey,
  })) as TableCell[];
  const body = [head, ...soldRows(quote)];
  const widths: Size[] = ['58.14%', '18.6%', '23.26%'];
  const lastLine = body.length;
  tieToLastRow(total(quote, business), body, widths);
  return {
    table: { headerRows: 1, keepWithHeaderRows: 1, dontBreakRows: true, widths, body },
    layout: {
      hLineWidth: (line) => (line > 0 && line <= lastLine ? 0.5 : 0),
      vLineWidth: () => 0,
      hLineColor: beige,
      paddingLeft: () => 0,
      paddingRight: () => 0,
      paddingTop: () => 0,
      paddingBottom: () => 0,
    },
  };
}

function soldRows({ malzemeler, iscilik, indirim }: QuoteRecord): TableCell[][] {
  const rows = malzemeler.map((line) =>
    row(line.ad, formatQuantityWithUnit(line.birim, line.miktar), formatTl(lineAmount(line))),
  );
  if (iscilik > 0) rows.push(row('İşçilik ve montaj', '', formatTl(iscilik)));
  if (indirim > 0) rows.push(row('İndirim', '', `-${formatTl(indirim)}`));
  return rows;
}

const row = (name: string, quantity: string, amount: string): TableCell[] => [
  { text: name, margin: [0, 4] },
  { text: quantity, margin: [0, 4], alignment: 'right' },
  { text: amount, margin: [0, 4], alignment: 'right' },
];

function total(quote: QuoteRecord, business: UserRecord): Content {
  const isWithoutVat = vatChoiceOf(quote, business) === 'haric';
  return {
    stack: [
      {
        columns: [
          { width: '*', text: `Toplam fiyat (${isWithoutVat ? 'KDV hariç' : 'tüm vergiler dahil'})` },
          { width: 'auto', text: formatTl(quoteNetTotal(quote)) },
        ],
        bold: true,
        margin: [0, 4],
      },
      ...(isWithoutVat ? pdfVatNote('haric', 'left', 12) : []),
    ],
  };
}
