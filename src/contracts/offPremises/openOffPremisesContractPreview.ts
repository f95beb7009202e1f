import { pushScreen } from '#/kit/pages/pageStack';
import type { CustomerRecord } from '#/model/customer';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import type { UserRecord } from '#/model/user';
import { pdfPreviewPage } from '#/reports/pdf/pages';

interface HomeSale {
  quote: QuoteRecord;
  business: UserRecord;
  customer?: CustomerRecord | undefined;
}

/** The contract of a sale at the customer's home, to be printed and completed by hand. */
export const openOffPremisesContractPreview = (sale: HomeSale) =>
  pushScreen(pdfPreviewPage, {
    title: 'Evde satış sözleşmesi',
    fileName: `sozlesme-${quoteNumberLabel(sale.quote)}.pdf`,
    build: async () => {
      const { buildOffPremisesContractPdf } = await import(
        '#/contracts/offPremises/buildOffPremisesContractPdf'
      );
      return buildOffPremisesContractPdf(sale);
    },
  });
