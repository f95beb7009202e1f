import type { Content } from 'pdfmake/interfaces';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { buildPdfPageNumber, LabeledValueText, pdfShortName } from '#/kit/pdf/pdfTexts';
import { writePdf } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import type { CustomerRecord } from '#/model/customer';
import type { CustomerDeviceRecord } from '#/model/device';
import { isRetailSale, type QuoteRecord, quoteNumberLabel, quoteValidUntil } from '#/model/quote';
import { businessDisplayName, isSalesRepresentative, type UserRecord } from '#/model/user';
import { buildQuotePdfBody } from '#/quotes/pdf/buildQuotePdfBody';
import { quoteCustomerName, quoteDocumentTitle } from '#/quotes/pdf/quotePdfTexts';

export interface QuotePdfInput {
  quote: QuoteRecord;
  business: UserRecord;
  customer?: CustomerRecord | undefined;
  device?: CustomerDeviceRecord | undefined;
  /** The saved signature of whoever prepared the quote; "" for none. */
  makerSignature?: string;
}

/** The paper that a customer decides by: a quote, or what he gets for a sale over the counter. */
export function buildQuotePdf(input: QuotePdfInput): Promise<Uint8Array<ArrayBuffer>> {
  const { quote, business } = input;
  const title = `${quoteDocumentTitle(quote)} ${quoteNumberLabel(quote)}`;
  return writePdf({
    title,
    author: businessDisplayName(business),
    sections: [
      {
        margins: [40, 36, 40, 28],
        letterhead: letterhead(quote, business),
        runningHeader: { height: 26, content: () => runningHeader(title, input) },
        footer: {
          height: 20,
          content: (context) => ({
            columns: [
              { width: '*', text: 'Bu belge fatura yerine geçmez.', fontSize: 8, color: pdfColors.grey },
              { width: 'auto', ...buildPdfPageNumber(context) },
            ],
            margin: [0, 8, 0, 0],
          }),
        },
        body: buildQuotePdfBody(input),
      },
    ],
  });
}

const letterhead = (quote: QuoteRecord, business: UserRecord): Content => ({
  stack: [
    buildPdfHeader(
      business,
      quoteDocumentTitle(quote),
      [
        LabeledValueText('No', quoteNumberLabel(quote)),
        `Tarih: ${formatDateDdMmYyyy(quote.tarih)}`,
        ...(isRetailSale(quote) ? [] : [`Geçerlilik: ${formatDateDdMmYyyy(quoteValidUntil(quote))}`]),
      ],
      { showServiceLine: !isSalesRepresentative(business), logoSize: 56 },
    ),
  ],
  margin: [0, 0, 0, 14],
});

const runningHeader = (title: string, { quote, business, customer }: QuotePdfInput): Content => ({
  stack: [
    {
      columns: [
        {
          width: '*',
          text: `${pdfShortName(businessDisplayName(business))} · ${title}`,
          bold: true,
          maxHeight: 11,
        },
        {
          width: 'auto',
          text: pdfShortName(quoteCustomerName(quote, customer)),
          color: pdfColors.grey,
          maxHeight: 11,
        },
      ],
      columnGap: 12,
      fontSize: 9,
      margin: [0, 0, 0, 4],
    },
    pdfRule(1, pdfColors.gold),
  ],
});
