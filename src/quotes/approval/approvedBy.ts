import type { QuoteRecord } from '#/model/quote';
import { authorLabel } from '#/model/rights';
import type { UserRecord } from '#/model/user';

/** Whoever may approve does so by saving. */
export const approvedBy = (person: UserRecord, business: UserRecord, now: Date): Partial<QuoteRecord> => ({
  onay: 'onaylandi',
  onayNotu: '',
  onaylayan: authorLabel(person, business),
  onaylayanUid: person.id,
  onayTarihi: now,
});
