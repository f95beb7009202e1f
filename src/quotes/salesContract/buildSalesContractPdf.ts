/*
 * Lays out a signed sales contract as a PDF: letterhead, customer, clauses, table of what was
 * sold, note and both signatures. The contract text, the signatures and the signing dates come
 * from the signature record, while goods, labour, discount and note come from the quote. The text
 * is first split into paragraphs and then grouped into clauses, so that a heading travels with
 * what it heads. Firm, number and customer are worked out once and reused in the repeated header,
 * the footer and the body.
 */
import type { Content } from 'pdfmake/interfaces';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { buildPdfTable } from '#/kit/pdf/buildPdfTable';
import { decodeStoredImage } from '#/kit/pdf/decodeStoredImage';
import { pdfBoxes } from '#/kit/pdf/pdfBoxes';
import { pdfCaptioned } from '#/kit/pdf/pdfCaptioned';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pricedLineColumns, pricedLineRow } from '#/kit/pdf/pdfPricedLines';
import { pdfRule } from '#/kit/pdf/pdfRule';
import {
  buildPdfPageNumber,
  LabeledValueText,
  pdfCaption,
  pdfShortName,
  pdfVatNote,
} from '#/kit/pdf/pdfTexts';
import { writePdf } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy, formatTimeHm } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { isNotBlank } from '#/kit/text/phrases';
import { customerNameForDocuments } from '#/model/customer';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import type { QuoteSignatureRecord } from '#/model/quoteSignature';
import { businessDisplayName, isSalesRepresentative, type UserRecord, vatChoiceOf } from '#/model/user';

/**
 * Everything the paper needs, gathered by the caller; nothing is loaded here apart from these
 * values.
 */
interface SignedSale {
  quote: QuoteRecord;
  record: QuoteSignatureRecord;
  business: UserRecord;
  /**
   * Matters only for how the customer's name is written.
   */
  customerIsCompany: boolean;
}

/** The contract as it was signed, with what was sold. */
export function buildSalesContractPdf(sale: SignedSale): Promise<Uint8Array<ArrayBuffer>> {
  // The customer name is resolved once and passed on, so the running header, the body and the
  // signature box can't differ.
  const { quote, record, business } = sale;
  const firm = businessDisplayName(business);
  const number = quoteNumberLabel(quote);
  const customer = customerNameOn(sale);
  return writePdf({
    title: `Satış sözleşmesi ${number}`,
    author: firm,
    sections: [
      {
        margins: [36, 32, 36, 28],
        letterhead: {
          stack: [
            buildPdfHeader(
              business,
              'Satış sözleşmesi',
              [LabeledValueText('Teklif no', number), `Tarih: ${formatDateDdMmYyyy(record.tarih)}`],
              { showServiceLine: !isSalesRepresentative(business), logoSize: 56 },
            ),
          ],
          margin: [0, 0, 0, 12],
        },
        runningHeader: { height: 26, content: () => runningHeader(firm, number, customer) },
        footer: {
          height: 20,
          // A function because the page number depends on the page being drawn; the rest of the
          // footer is the same throughout.
          content: (context) => ({
            columns: [
              { width: '*', text: `${firm} · Teklif ${number}`, fontSize: 8, color: pdfColors.grey },
              { width: 'auto', ...buildPdfPageNumber(context) },
            ],
            margin: [0, 8, 0, 0],
          }),
        },
        body: [
          { text: `Müşteri: ${customer}`, bold: true, margin: [0, 0, 0, 10] },
          ...contractClauses(record.metin).map(clause),
          { ...pdfCaption('Sözleşme konusu'), margin: [0, 8, 0, 4] },
          soldLines(sale),
          ...(isNotBlank(quote.not) ? [pdfCaptioned('Not', [quote.not], 14)] : []),
          signatures(sale, customer),
        ],
      },
    ],
  });
}

function customerNameOn({ quote, record, customerIsCompany }: SignedSale): string {
  // The name on the signature record wins; the quote's name steps in only when that one is empty.
  const name = record.musteriAd || quote.musteriAd;
  // If the formatted form comes out empty, the name is printed as it was entered.
  return customerNameForDocuments(name, customerIsCompany) || name;
}

/**
 * The heights are capped because the section reserves a fixed 26 for this strip, however long the
 * two names are.
 */
const runningHeader = (firm: string, number: string, customer: string): Content => ({
  stack: [
    {
      columns: [
        { width: '*', text: `${pdfShortName(firm)} · Satış sözleşmesi ${number}`, bold: true, maxHeight: 11 },
        { width: 'auto', text: pdfShortName(customer), color: pdfColors.grey, maxHeight: 11 },
      ],
      columnGap: 12,
      fontSize: 9,
      margin: [0, 0, 0, 4],
    },
    pdfRule(1, pdfColors.gold),
  ],
});

/** A line without letters parts them. */
const contractParagraphs = (text: string) => text.split(/\n\s*\n/).map((one) => one.trim());

/** "8. Madde" in a line of its own, with what it heads. */
function contractClauses(text: string): string[][] {
  // Each clause starts with one paragraph and never becomes empty, which is what makes reading its
  // last paragraph below sound.
  const clauses: string[][] = [];
  for (const one of contractParagraphs(text)) {
    const before = clauses.at(-1);
    // "1. Madde" followed by "Garanti iki yıldır." becomes one clause of two paragraphs. The next
    // paragraph opens a new clause, since the last one is no longer a heading. Several headings in
    // a row stay together with the first text after them.
    if (before && isHeading(before.at(-1)!)) before.push(one);
    else clauses.push([one]);
  }
  return clauses;
}
/**
 * One line of 1 to 40 characters that doesn't end in a full stop, comma, semicolon or colon. "8.
 * Madde" counts, "Birinci madde." doesn't, and neither does an empty paragraph.
 */
const isHeading = (text: string) => /^[^\n]{1,40}$/.test(text) && !/[.,;:]$/.test(text);

/** Its first line never stands alone at the foot of a page. One that fills much of a page may be parted. */
const clause = (paragraphs: string[]): Content => ({
  unbreakable: paragraphs.join('').length <= 1500,
  stack: paragraphs.map(paragraph),
});

/**
 * An empty text is replaced by a space, so the paragraph still has something to print.
 */
const paragraph = (text: string): Content => ({
  text: text || ' ',
  alignment: 'justify',
  lineHeight: 1.15,
  margin: [0, 0, 0, 8],
});

/**
 * Labour and discount get a row only above 0, and the discount carries a minus sign. Goods of 40,
 * labour of 4000 and a discount of 500 close with 3540. The VAT note is chosen from quote and
 * business together.
 */
function soldLines({ quote, business }: SignedSale): Content {
  const { malzemeler, iscilik, indirim } = quote;
  return buildPdfTable({
    columns: pricedLineColumns,
    rows: [
      ...malzemeler.map(pricedLineRow),
      ...(iscilik > 0 ? [['İşçilik', '', '', formatTl(iscilik)]] : []),
      ...(indirim > 0 ? [['İndirim', '', '', `-${formatTl(indirim)}`]] : []),
    ],
    closing: {
      stack: [
        {
          text: `Toplam: ${formatTl(quoteNetTotal(quote))}`,
          bold: true,
          fontSize: 12,
          alignment: 'right',
          margin: [0, 6, 0, 0],
        },
        ...pdfVatNote(vatChoiceOf(quote, business)),
      ],
      margin: [0, 0, 5, 0],
    },
  });
}

/**
 * Unbreakable, so the two boxes never land on different pages. The firm's box has the business in
 * its caption and the seller's own name below it.
 */
function signatures({ record, business }: SignedSale, customer: string): Content {
  const firm = `Satış yetkilisi · ${businessDisplayName(business)}`;
  return {
    unbreakable: true,
    stack: [
      pdfBoxes(
        [
          contractSignatureBox('Müşteri', customer, record.musteriImza, customerSignatureCaption(record)),
          contractSignatureBox(firm, record.satisciAd, record.satisciImza, sellerSignatureCaption(record)),
        ],
        { gap: 12 },
        // Both sign at the same height, however long the names are.
        [50, 60, 24],
      ),
    ],
    margin: [0, 20, 0, 0],
  };
}

/**
 * Gives three parts, name, signature and date, in the order of the three row heights that
 * signatures passes to pdfBoxes. Adding or dropping a part means changing those heights too.
 */
const contractSignatureBox = (caption: string, name: string, stored: string, date: string): Content[] => {
  // An image that can't be decoded leaves an empty stack in the middle place, so the date stays in
  // the third row.
  const signature = decodeStoredImage(stored);
  return [
    {
      stack: [
        { ...pdfCaption(caption), maxHeight: 20, margin: [0, 4, 0, 4] },
        { text: name || ' ', bold: true, maxHeight: 24 },
      ],
    },
    signature ? { image: signature.image, fit: [220, 60] } : { stack: [] },
    { text: date, fontSize: 9, color: pdfColors.grey, maxHeight: 22, margin: [0, 2, 0, 0] },
  ];
};

/**
 * The time of day is printed only for a signature given through the link.
 */
const customerSignatureCaption = ({ kaynak, tarih }: QuoteSignatureRecord) =>
  kaynak === 'link'
    ? `Bağlantıdan imzalandı · ${formatDateDdMmYyyy(tarih)} ${formatTimeHm(tarih)}`
    : formatDateDdMmYyyy(tarih);

/**
 * The signature decides, not the date: without one the box says it is awaited. A signed record
 * lacking satisciTarih falls back to the date of the contract.
 */
const sellerSignatureCaption = ({ satisciImza, satisciTarih, tarih }: QuoteSignatureRecord) =>
  satisciImza ? formatDateDdMmYyyy(satisciTarih ?? tarih) : 'İmza bekleniyor';
