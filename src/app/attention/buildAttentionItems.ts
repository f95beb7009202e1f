import { type AttentionSession, attentionView } from '#/app/attention/attentionView';
import { depotApprovalCards, lowStockCard, materialCards } from '#/app/attention/depotCards';
import { deskCards } from '#/app/attention/deskCards';
import {
  finalCheckCards,
  lateJobCards,
  missingAmountCard,
  planningCards,
  promisedTimeCard,
} from '#/app/attention/fieldCards';
import type { HomeCard } from '#/app/attention/homeCard';
import { moneyCards } from '#/app/attention/moneyCards';
import { companyDocumentCard, reminderCards, serverCards } from '#/app/attention/ownerCards';
import { salesCards } from '#/app/attention/salesCards';
import { dueRecords } from '#/app/today/due/dueRecords';

/** Everything that waits for this person to act, from what his session has read. */
export function buildAttentionItems(session: AttentionSession, now: Date): HomeCard[] {
  const view = attentionView(session, now);
  const due = dueRecords(
    {
      customers: session.customers.value,
      devices: session.devices.value,
      receivableJobs: session.receivableJobs.value,
      warrantyEndingJobs: session.warrantyEndingJobs.value,
    },
    now,
  );
  const promised = promisedTimeCard(view);
  return [
    // A broken promise comes before everything else.
    ...(promised.isBroken ? [promised.card] : []),
    ...salesCards(view),
    ...lateJobCards(view),
    ...finalCheckCards(view),
    missingAmountCard(view),
    ...planningCards(view),
    ...materialCards(view),
    ...deskCards(view),
    ...moneyCards(view, due),
    lowStockCard(view),
    ...(promised.isBroken ? [] : [promised.card]),
    ...serverCards(view),
    companyDocumentCard(view),
    ...depotApprovalCards(view),
    ...reminderCards(view, due),
  ].filter((card) => card.lines.length > 0);
}

/** What the owner's home lists; quotes to approve and the work of earlier days have cards of their own there. */
export const dashboardAttentionCards = (cards: readonly HomeCard[], hasEarlierWork: boolean) =>
  cards.filter(({ kind }) => kind !== 'onay' && !(kind === 'gecikti' && hasEarlierWork));
