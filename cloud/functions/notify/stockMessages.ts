import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { firstItemsPreview, type PurchaseRecord } from '#/model/purchase';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockCount } from '#/model/stockCount';
import type { UserRecord } from '#/model/user';
import { becameOrBegan, type Change, turnedInto } from '#cloud/functions/change';
import type { Message } from '#cloud/functions/cloud';
import { ownerAnd, tell, whoDoes } from '#cloud/functions/notify/tell';

export function purchaseMessages(change: Change<PurchaseRecord>, business: UserRecord): Message[] {
  const about = joinNonBlankWithDot([change.after.siparisNo, firstItemsPreview(change.after)]);
  const to = (uids: string[], title: string) => tell(uids, title, about, 'satinalma');
  switch (becameOrBegan(change, 'durum')) {
    case 'onayda':
      return to(ownerAnd(business, 'mudur'), 'Satın alma onayı bekliyor');
    case 'onaylandi':
      return to(whoDoes(business, 'muhasebe'), 'Sipariş verilecek');
    case 'siparis':
      return to(whoDoes(business, 'depo'), 'Mal gelecek');
    default:
      return [];
  }
}

export function countMessages(change: Change<StockCount>, business: UserRecord): Message[] {
  const { esikAsildi, sayanUid, sayanAd, aracAd, ustaAd } = change.after;
  const about = joinNonBlankWithDot([aracAd || ustaAd || 'Ana depo', sayanAd]);
  const state = turnedInto(change, 'durum');
  if (state === 'yeniden') return tell([sayanUid], 'Bazı kalemler yeniden sayılacak', about, 'sayim');
  if (state !== 'onayda') return [];
  const approvers = esikAsildi ? [business.id] : ownerAnd(business, 'muhasebe');
  return tell(approvers, 'Sayım onay bekliyor', about, 'sayim');
}

/** Whoever needs a new product opens its card; who knows the prices completes it. */
export function newCardMessages({ before, after }: Change<StockCardRecord>, business: UserRecord): Message[] {
  if (before || after.onay !== 'bekliyor' || !business.isletme) return [];
  return tell(whoDoes(business, 'muhasebe'), 'Yeni ürünün fiyatını yaz', after.ad, 'bugun');
}
