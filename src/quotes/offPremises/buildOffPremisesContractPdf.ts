import type { Content } from 'pdfmake/interfaces';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { buildPdfPageNumber, pdfShortName } from '#/kit/pdf/pdfTexts';
import { type PageContext, writePdf } from '#/kit/pdf/writePdf';
import { quoteNumberLabel } from '#/model/quote';
import { contractBody } from '#/quotes/offPremises/contractBody';
import { type OffPremisesSale, sellerOf } from '#/quotes/offPremises/parts';
import { withdrawalForm } from '#/quotes/offPremises/withdrawalForm';
import { quoteCustomerName } from '#/quotes/pdf/quotePdfTexts';

/**
 * What the law asks of a sale at a consumer's home: the contract, in letters of at least 12 points, and a form to
 * withdraw with.
 */
export function buildOffPremisesContractPdf(sale: OffPremisesSale): Promise<Uint8Array<ArrayBuffer>> {
  const { quote, business, customer } = sale;
  const seller = sellerOf(business).name;
  const number = quoteNumberLabel(quote);
  const shortSeller = pdfShortName(seller);
  const buyer = pdfShortName(quoteCustomerName(quote, customer));
  const footer = {
    height: 23,
    content: (context: PageContext): Content => ({
      columns: [
        { width: '*', text: `${shortSeller} · Sözleşme (Teklif ${number})`, maxHeight: 15 },
        { width: 'auto', ...buildPdfPageNumber(context, 12) },
      ],
      columnGap: 12,
      color: pdfColors.grey,
      margin: [0, 8, 0, 0],
    }),
  };
  return writePdf({
    title: `İş yeri dışında satış sözleşmesi ${number}`,
    author: seller,
    fontSize: 12,
    sections: [
      {
        margins: [40, 36, 40, 30],
        runningHeader: {
          // In letters of this size both names need a second line when they are long.
          height: 38,
          content: () => ({
            text: `${shortSeller} · İş yeri dışında satış sözleşmesi · ${buyer}`,
            color: pdfColors.grey,
            maxHeight: 30,
          }),
        },
        footer,
        body: contractBody(sale),
      },
      { margins: [48, 48, 48, 40], footer, body: withdrawalForm(sale) },
    ],
  });
}
