import { pushScreen } from '#/kit/pages/pageStack';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import type { CustomerRecord } from '#/model/customer';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import type { Actor } from '#/model/user';
import { sendRefusal } from '#/quotes/send/sendRules';

interface HomeSale extends Actor {
  quote: QuoteRecord;
  customer?: CustomerRecord | undefined;
}

/**
 * The contract of a sale at the customer's home, to be printed and completed by hand. It names the price: before
 * that is approved, it goes out as little as the quote itself.
 */
export function openOffPremisesContractPreview({ person, ...sale }: HomeSale) {
  const notice = sendRefusal(sale.quote, { person, business: sale.business });
  return pushScreen(pdfPreviewPage, {
    title: 'Evde satış sözleşmesi',
    fileName: `sozlesme-${quoteNumberLabel(sale.quote)}.pdf`,
    ...(notice && { notice }),
    build: async () => {
      const { buildOffPremisesContractPdf } = await import(
        '#/quotes/offPremises/buildOffPremisesContractPdf'
      );
      return buildOffPremisesContractPdf(sale);
    },
  });
}
