import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import {
  isRetailSale,
  type QuoteRecord,
  quoteGrossTotal,
  quoteNetTotal,
  quoteNumberLabel,
} from '#/model/quote';
import { isWithinManagersLimit } from '#/model/quoteApproval';
import { officeDuties, sellsHere } from '#/model/rights';
import type { UserRecord } from '#/model/user';
import { becameOrBegan, type Change, turnedInto } from '#cloud/functions/change';
import type { Message } from '#cloud/functions/cloud';
import { membersWith, ownerAnd, tell } from '#cloud/functions/notify/tell';

/** To those who have to do something about a quote now. `needsApproval`: no rule has cleared it. */
export function quoteMessages(
  change: Change<QuoteRecord>,
  business: UserRecord,
  needsApproval: boolean,
): Message[] {
  const { after } = change;
  const hedef = `teklif:${after.id}` as const;
  const number = after.no >= 1 ? quoteNumberLabel(after) : '';
  const about = joinNonBlankWithDot([number, after.musteriAd, formatLira(quoteNetTotal(after))]);
  const seller = sellsHere(business, after.hazirlayanUid) ? after.hazirlayanUid : business.id;
  const messages: Message[] = [];

  const approval = becameOrBegan(change, 'onay');
  if (approval === 'bekliyor' && needsApproval) {
    messages.push(...tell(approversOf(after, business), 'Onay bekleyen teklif', about, hedef));
  }
  if (turnedInto(change, 'onay') === 'onaylandi') {
    messages.push(...tell([seller], 'Teklifin onaylandı', about, hedef));
  }
  if (approval === 'revize' || approval === 'reddedildi') {
    const reason = joinNonBlankWithDot([about, after.onayNotu]);
    messages.push(...tell([seller], 'Teklifin geri döndü', reason, hedef));
  }
  if (turnedInto(change, 'durum') === 'kabul' && !isRetailSale(after) && !after.randevuId) {
    const planners = ownerAnd(business, ...officeDuties);
    messages.push(...tell(planners, 'Satış iş günü bekliyor', about, 'takvim'));
  }
  return messages;
}

/** The owner, and managers whose limit the discount doesn't exceed. Nobody approves his own quote. */
function approversOf(one: QuoteRecord, business: UserRecord): string[] {
  const amounts = { discount: one.indirim, subtotal: quoteGrossTotal(one) };
  const managers = isWithinManagersLimit(amounts, business) ? membersWith(business, 'mudur') : [];
  return [business.id, ...managers.filter((uid) => uid !== one.hazirlayanUid)];
}
