import type { Content } from 'pdfmake/interfaces';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { formatPhoneTr } from '#/kit/text/phones';
import { isNotBlank } from '#/kit/text/phrases';
import type { CustomerRecord } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import { businessDisplayName, type UserRecord } from '#/model/user';

export interface OffPremisesSale {
  quote: QuoteRecord;
  business: UserRecord;
  customer?: CustomerRecord | undefined;
}

/** Of the lines to be written on. */
export const beige = '#B9B2A6';

/** To be filled in by hand. */
const dots = '.............................';
export const orDots = (text: string) => (isNotBlank(text) ? text : dots);

export const sellerOf = (business: UserRecord) => ({
  name: businessDisplayName(business),
  address: business.firmaAdres.trim(),
  phone: formatPhoneTr(business.firmaTel),
  email: business.firmaEposta.trim(),
});

/** An empty line for handwriting. */
export const writingLine = (): Content => ({ stack: [pdfRule(1, beige)], margin: [0, 25, 0, 0] });
