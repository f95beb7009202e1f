import type { Content } from 'pdfmake/interfaces';
import { buildPdfTable } from '#/kit/pdf/buildPdfTable';
import { decodeStoredImage } from '#/kit/pdf/decodeStoredImage';
import { pdfCaptioned } from '#/kit/pdf/pdfCaptioned';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pricedLineColumns, pricedLineRow } from '#/kit/pdf/pdfPricedLines';
import { pdfSignatureBoxes } from '#/kit/pdf/pdfSignatureBox';
import { pdfVatNote } from '#/kit/pdf/pdfTexts';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { formatPhoneTr } from '#/kit/text/phones';
import { isNotBlank } from '#/kit/text/phrases';
import { deviceLine } from '#/model/device';
import { labourLineAmount, labourQuantityText, labourRowLabel } from '#/model/labourLine';
import { isRetailSale, quoteGrossTotal, quoteNetTotal, quoteValidUntil } from '#/model/quote';
import { serviceFormThanksText } from '#/model/serviceFormTexts';
import { businessDisplayName, vatChoiceOf } from '#/model/user';
import type { QuotePdfInput } from '#/quotes/pdf/buildQuotePdf';
import {
  linkSignatureCaption,
  mayPrintMakerSignature,
  quoteCustomerName,
  quoteSignatureLabels,
} from '#/quotes/pdf/quotePdfTexts';

export function buildQuotePdfBody(input: QuotePdfInput): Content[] {
  const { quote, business } = input;
  const isQuote = !isRetailSale(quote);
  return [
    { columns: [customerBlock(input), ...deviceBlock(input)], columnGap: 16 },
    ...(isQuote && isNotBlank(quote.aciklama)
      ? [pdfCaptioned('Yapılacak iş', [bold(quote.aciklama)], 16)]
      : []),
    { stack: [lineTable(input)], margin: [0, 14, 0, 0] },
    ...(isNotBlank(quote.not) ? [pdfCaptioned('Not', [quote.not], 14)] : []),
    {
      unbreakable: true,
      stack: [
        ...(isQuote ? [validity(input)] : []),
        signatures(input),
        {
          text: serviceFormThanksText(business),
          alignment: 'center',
          color: pdfColors.gold,
          margin: [0, 14, 0, 0],
        },
      ],
    },
  ];
}

const bold = (text: string): Content => ({ text, bold: true });

function customerBlock({ quote, customer }: QuotePdfInput): Content {
  const contact = [formatPhoneTr(customer?.tel ?? ''), customer?.adres ?? ''].filter(isNotBlank);
  return pdfCaptioned('Sayın', [bold(quoteCustomerName(quote, customer)), ...contact]);
}

/** Above a signature stands the device that was signed for, whatever its card says since. */
function deviceBlock({ quote, device }: QuotePdfInput): Content[] {
  if (!device && !quote.cihazBaslik) return [];
  const place = device?.konum.trim();
  const signed = quote.musteriOnay ? quote.cihazBaslik : '';
  return [
    pdfCaptioned('Cihaz', [
      bold(signed || (device ? deviceLine(device) : quote.cihazBaslik)),
      ...(place ? [`Yeri: ${place}`] : []),
    ]),
  ];
}

const validity = ({ quote }: QuotePdfInput): Content => ({
  text: `Bu teklif ${formatDateDdMmYyyy(quoteValidUntil(quote))} tarihine kadar geçerlidir.`,
  color: pdfColors.grey,
  margin: [0, 14, 0, 0],
});

const lineTable = (input: QuotePdfInput): Content =>
  buildPdfTable({
    columns: pricedLineColumns,
    rows: [...input.quote.malzemeler.map(pricedLineRow), ...labourRows(input)],
    closing: totals(input),
  });

function labourRows({ quote, business }: QuotePdfInput): string[][] {
  const { iscilik, iscilikKalemleri, malzemeler } = quote;
  if (iscilikKalemleri.length > 0) {
    return iscilikKalemleri.map((line) => [
      line.ad,
      labourQuantityText(line) || '1',
      formatTl(line.birimFiyat),
      formatTl(labourLineAmount(line)),
    ]);
  }
  if (iscilik <= 0 && malzemeler.length > 0) return [];
  return [[labourRowLabel(business), '', '', formatTl(iscilik)]];
}

function totals({ quote, business }: QuotePdfInput): Content {
  const discount =
    quote.indirim > 0
      ? [
          quotePdfTotalRow('Ara toplam', formatTl(quoteGrossTotal(quote))),
          quotePdfTotalRow('İndirim', `-${formatTl(quote.indirim)}`),
        ]
      : [];
  const rows = [...discount, quotePdfTotalRow('Toplam', formatTl(quoteNetTotal(quote)), true)];
  return {
    columns: [
      { width: '*', text: '' },
      { width: 220, stack: [...rows, ...pdfVatNote(vatChoiceOf(quote, business))] },
    ],
    margin: [0, 6, 5, 0],
  };
}

const quotePdfTotalRow = (label: string, amount: string, emphasised = false): Content => ({
  columns: [
    // Both on one line, the amount being larger.
    { width: '*', text: label, bold: emphasised, margin: [0, emphasised ? 1.86 : 0, 0, 0] },
    { width: 'auto', text: amount, ...(emphasised && { bold: true, fontSize: 12 }) },
  ],
  margin: [0, 4],
});

function signatures({ quote, business, customer, makerSignature = '' }: QuotePdfInput): Content {
  const [customerLabel, makerLabel] = quoteSignatureLabels(quote, business);
  const approval = isRetailSale(quote) ? null : quote.musteriOnay;
  const boxes = pdfSignatureBoxes(
    {
      heading: customerLabel,
      name: approval?.ad || quoteCustomerName(quote, customer),
      signature: decodeStoredImage(approval?.imza ?? ''),
      label: approval ? linkSignatureCaption(approval) : undefined,
    },
    {
      heading: makerLabel,
      name: businessDisplayName(business),
      signature: mayPrintMakerSignature(quote, business) ? decodeStoredImage(makerSignature) : null,
    },
  );
  return { stack: [boxes], margin: [0, 18, 0, 0] };
}
