import type { Content } from 'pdfmake/interfaces';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { buildPdfTable, type PdfColumn, pdfTableCell } from '#/kit/pdf/buildPdfTable';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { writePdf } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { formatNumberTr, roundToThousandths } from '#/kit/text/numbers';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StockCardRecord } from '#/model/stockCard';
import { brandModelLine } from '#/model/stockSearch';
import { businessDisplayName, type UserRecord } from '#/model/user';
import {
  computeStatementTotals,
  type StockStatementData,
  statementHasVehicleRows,
} from '#/stock/movements/prepareStatementRows';
import { movementTexts } from '#/stock/movements/statementSpreadsheetRows';

interface PrintedStatement {
  statement: StockStatementData;
  card: StockCardRecord;
  business: UserRecord;
  /** "Ana depo" or "Araçlar"; "" when the statement tells of both. */
  place: string;
  now: Date;
}

/** "Stok ekstresi": what came in and went out of one product. */
export function buildStockStatementPdf(printed: PrintedStatement): Promise<Uint8Array<ArrayBuffer>> {
  const { card, business } = printed;
  return writePdf({
    title: `Stok ekstresi - ${card.ad}`,
    author: businessDisplayName(business),
    sections: [
      {
        margins: [32, 32, 32, 28],
        letterhead: letterhead(printed),
        footer: {
          height: 16,
          content: ({ page, pageCount }) => ({
            text: `Sayfa ${page}/${pageCount} · Bu belge fatura ya da irsaliye yerine geçmez.`,
            fontSize: 7,
            color: pdfColors.grey,
            alignment: 'right',
            margin: [0, 6, 0, 0],
          }),
        },
        body: statementBody(printed),
      },
    ],
  });
}

const formatStatementQuantity = (quantity: number) => formatNumberTr(roundToThousandths(quantity));

function letterhead({ card, business, now, place, statement }: PrintedStatement): Content {
  const { ad, kod, miktar, birim } = card;
  const facts = joinNonBlankWithDot([
    kod && `Kod ${kod}`,
    brandModelLine(card),
    `Ana depoda ${formatStatementQuantity(miktar)} ${birim}`,
    statement.seesCosts ? costText(card) : '',
    place && `Yer: ${place}`,
  ]);
  return {
    stack: [
      buildPdfHeader(business, 'Stok ekstresi', [`Tarih: ${formatDateDdMmYyyy(now)}`], {
        showServiceLine: false,
        logoSize: 44,
      }),
      { text: ad, bold: true, fontSize: 12, margin: [0, 10, 0, 0] },
      { text: facts, color: pdfColors.grey },
    ],
    margin: [0, 0, 0, 10],
  };
}

function costText({ ortalamaMaliyet, alisFiyati, birim }: StockCardRecord): string {
  if (ortalamaMaliyet >= 1) return `ortalama maliyet ${formatTl(ortalamaMaliyet)}/${birim}`;
  return alisFiyati > 0 ? `son alış ${formatTl(alisFiyati)}/${birim}` : '';
}

function statementBody({ statement, card }: PrintedStatement): Content[] {
  const summary: Content = {
    text: statementSummary(statement, card.birim),
    bold: true,
    color: pdfColors.gold,
    alignment: 'right',
    margin: [0, 8, 0, 0],
  };
  if (statement.rows.length === 0) return [{ text: 'Bu kartta hareket yok.' }, summary];
  const columns = statementColumns(statement);
  const rows = statementCells(statement).map((cells) =>
    cells.map((text, at) => ({
      stack: [pdfTableCell(text, { alignRight: columns[at]?.alignRight })],
      fontSize: 8,
    })),
  );
  return [buildPdfTable({ columns, rows, closing: summary })];
}

/** "3 hareket · toplam giriş 12 adet · toplam çıkış 4 adet" */
export function statementSummary({ rows }: StockStatementData, unit: string): string {
  const totals = computeStatementTotals(rows);
  return [
    `${rows.length} hareket`,
    `toplam giriş ${formatStatementQuantity(totals.in)} ${unit}`,
    `toplam çıkış ${formatStatementQuantity(totals.out)} ${unit}`,
    totals.moved > 0
      ? `depo ve araçlar arası aktarım ${formatStatementQuantity(totals.moved)} ${unit} (toplamlara girmez)`
      : '',
  ]
    .filter(isNotBlank)
    .join(' · ');
}

const statementColumns = (statement: StockStatementData): PdfColumn[] => [
  { title: 'Tarih', share: 2.1 },
  { title: 'Hareket', share: 2.2 },
  ...(statementHasVehicleRows(statement) ? [{ title: 'Yer', share: 2.1 }] : []),
  { title: 'Açıklama', share: 3.2 },
  { title: 'Yapan', share: 1.7 },
  ...['Giriş', 'Çıkış', 'Kalan'].map((title) => ({ title, share: 1.2, alignRight: true })),
  ...(statement.seesCosts
    ? [
        { title: 'Birim maliyet', share: 1.5, alignRight: true },
        { title: 'Tutar', share: 1.7, alignRight: true },
      ]
    : []),
];

function statementCells(statement: StockStatementData): string[][] {
  const namesPlaces = statementHasVehicleRows(statement);
  const money = (amount: number) => (amount === 0 ? '' : formatTl(amount));
  return statement.rows.map((movement) => {
    const { miktar, sonra, birimMaliyet, tutar } = movement;
    return [
      ...movementTexts(movement, namesPlaces),
      miktar > 0 ? formatStatementQuantity(miktar) : '',
      miktar < 0 ? formatStatementQuantity(-miktar) : '',
      formatStatementQuantity(sonra),
      ...(statement.seesCosts ? [money(birimMaliyet), money(tutar)] : []),
    ];
  });
}
