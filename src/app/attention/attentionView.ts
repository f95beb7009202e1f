import type { SessionState } from '#/account/SessionState';
import type { SharedLists } from '#/account/SharedLists';
import { customerDisplayName, findCustomerById } from '#/model/customer';
import type { QuoteViewer } from '#/model/quoteLists';
import { computeUserRights, type UserRights } from '#/model/rights';

export type AttentionSession = SharedLists & Pick<SessionState, 'business' | 'currentUser' | 'repository'>;

/** What all cards are made from. */
export interface AttentionView extends QuoteViewer {
  session: AttentionSession;
  rights: UserRights;
  now: Date;
  /** As his card has it now, else as he was called on the record. */
  customerOf: (record: { musteriId: string; musteriAd: string }) => string;
}

export function attentionView(session: AttentionSession, now: Date): AttentionView {
  const person = session.currentUser.value;
  const business = session.business.value;
  const customers = session.customers.value;
  return {
    session,
    person,
    business,
    customers,
    rights: computeUserRights(person, business),
    now,
    customerOf({ musteriId, musteriAd }) {
      const customer = findCustomerById(customers ?? [], musteriId);
      return customer ? customerDisplayName(customer) : musteriAd.trim() || 'Müşteri';
    },
  };
}

/** The first three of many. */
export const preview = (texts: readonly string[]) => texts.slice(0, 3).join(' · ');
