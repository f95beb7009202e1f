/*
 * Lays out a purchase as the order form for a wholesaler and has writePdf turn it into bytes. One
 * PurchaseOrder value feeds all the parts: the letterhead opens the form, the running header names
 * the order on the pages after it, the footer closes each page, and the body holds the table of
 * products. Money appears only in the body, which settles once for the whole table whether prices
 * are printed.
 */
import type { Content } from 'pdfmake/interfaces';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { buildPdfTable } from '#/kit/pdf/buildPdfTable';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { buildPdfPageNumber, LabeledValueText } from '#/kit/pdf/pdfTexts';
import { type PageContext, writePdf } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { formatQuantityWithUnit, roundAwayFromZero } from '#/kit/text/numbers';
import type { PurchaseLine, PurchaseRecord } from '#/model/purchase';
import { printedAuthor } from '#/model/rights';
import { businessDisplayName, type UserRecord } from '#/model/user';

export interface PurchaseOrder {
  purchase: PurchaseRecord;
  business: UserRecord;
  /** Of whoever sends it: without the right, the order goes out without prices. */
  seesCosts: boolean;
}

/** "Sipariş formu": what the wholesaler is asked to deliver. */
export function buildPurchaseOrderPdf(order: PurchaseOrder): Promise<Uint8Array<ArrayBuffer>> {
  const { purchase, business } = order;
  // The footer is given as a function because its page number comes from the context of the page
  // being drawn. The running header gets a fixed height of 26, so what it draws has to fit in
  // there.
  return writePdf({
    title: `Sipariş ${purchase.siparisNo}`,
    author: businessDisplayName(business),
    sections: [
      {
        margins: [40, 36, 40, 28],
        letterhead: letterhead(order),
        runningHeader: { height: 26, content: () => runningHeader(order) },
        footer: { content: (context) => footer(order, context) },
        body: body(order),
      },
    ],
  });
}

/**
 * The date is that of the order, or tarih as long as siparisTarihi is missing. The wished delivery
 * day gets a line only when one was set.
 */
function letterhead({ purchase, business }: PurchaseOrder): Content {
  const { siparisNo, siparisTarihi, tarih, beklenenTarih } = purchase;
  const lines: Content[] = [
    LabeledValueText('No', siparisNo),
    `Tarih: ${formatDateDdMmYyyy(siparisTarihi ?? tarih)}`,
  ];
  if (beklenenTarih) lines.push(`İstenen teslim: ${formatDateDdMmYyyy(beklenenTarih)}`);
  return {
    stack: [buildPdfHeader(business, 'Sipariş formu', lines, { showServiceLine: false, logoSize: 56 })],
    margin: [0, 0, 0, 14],
  };
}

/**
 * At font size 9 a maxHeight of 11 leaves room for a single line, so a long business or wholesaler
 * name can't push the header beyond its reserved height.
 */
const runningHeader = ({ purchase, business }: PurchaseOrder): Content => ({
  stack: [
    {
      columns: [
        {
          width: '*',
          text: `${businessDisplayName(business)} · Sipariş ${purchase.siparisNo}`,
          bold: true,
          maxHeight: 11,
        },
        { width: 'auto', text: purchase.tedarikciAd, color: pdfColors.grey, maxHeight: 11 },
      ],
      columnGap: 12,
      fontSize: 9,
      margin: [0, 0, 0, 4],
    },
    pdfRule(1, pdfColors.gold),
  ],
});

/**
 * When printedAuthor gives an empty text, a space takes its place and the label still stands.
 */
const footer = ({ purchase, business }: PurchaseOrder, context: PageContext): Content => ({
  stack: [
    `Lütfen faturada ve irsaliyede sipariş numarasını (${purchase.siparisNo}) yazınız. Eksik ya da farklı ürün gönderecekseniz önceden haber veriniz.`,
    {
      columns: [
        { width: '*', text: `Siparişi veren: ${printedAuthor(purchase.siparisVerenAd, business) || ' '}` },
        { width: 'auto', ...buildPdfPageNumber(context, 9) },
      ],
      columnGap: 12,
      margin: [0, 4, 0, 0],
    },
  ],
  fontSize: 9,
  color: pdfColors.grey,
  margin: [0, 8, 0, 0],
});

function body({ purchase, seesCosts }: PurchaseOrder): Content[] {
  const { tedarikciAd, kalemler, tutar } = purchase;
  // One price of at least 1 is enough to show the price columns for all lines. The flag steers
  // column titles, row cells and the total together; they must agree, as each row needs as many
  // cells as there are columns: six with prices, four without.
  const showsPrices = seesCosts && kalemler.some((line) => line.birimFiyat >= 1);
  return [
    { text: 'SAYIN', fontSize: 8, characterSpacing: 0.8, color: pdfColors.grey },
    { text: tedarikciAd, bold: true, fontSize: 12 },
    { text: 'Aşağıdaki ürünleri sipariş ediyoruz:', margin: [0, 10, 0, 8] },
    buildPdfTable({
      columns: [
        { title: '#', share: 0.7 },
        { title: 'Ürün', share: 4 },
        { title: 'Ürün kodunuz', share: 2 },
        { title: 'Miktar', share: 1.6, alignRight: true },
        ...(showsPrices
          ? [
              { title: 'Birim fiyat', share: 1.8, alignRight: true },
              { title: 'Tutar', share: 2, alignRight: true },
            ]
          : []),
      ],
      rows: kalemler.map((line, index) => [
        String(index + 1),
        line.kod ? `${line.ad} (${line.kod})` : line.ad,
        line.tedarikciKodu || '-',
        formatQuantityWithUnit(line.birim, line.miktar),
        ...(showsPrices ? priceCells(line) : []),
      ]),
      ...(showsPrices && {
        closing: {
          text: `Toplam (KDV hariç): ${formatTl(tutar)}`,
          bold: true,
          alignment: 'right',
          margin: [0, 10, 0, 0],
        },
      }),
    }),
  ];
}

/**
 * A unit price below 1 counts as not known and prints dashes. Amounts are rounded line by line to
 * whole lira: 0.333 × 10 = 3.33 becomes 3. The printed total is not summed from these cells but is
 * the tutar of the record.
 */
const priceCells = ({ birimFiyat, miktar }: PurchaseLine) =>
  birimFiyat < 1 ? ['-', '-'] : [formatTl(birimFiyat), formatTl(roundAwayFromZero(miktar * birimFiyat))];
