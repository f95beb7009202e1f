import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { CashHandoverRecord } from '#/model/cashCustody';
import type { CashMovementRecord } from '#/model/cashMovement';
import { worksHere } from '#/model/rights';
import type { StaffMovementRecord } from '#/model/staffMovement';
import type { SupplierRecord } from '#/model/supplier';
import type { SupplierMovement } from '#/model/supplierMovement';
import type { UserRecord } from '#/model/user';
import { type Change, turnedInto } from '#cloud/functions/change';
import type { Message } from '#cloud/functions/cloud';
import { ownerAnd, tell } from '#cloud/functions/notify/tell';

/*
 * The owner hears of what others do with his money. What he did himself, no message tells him: they never go to
 * the one who made the change.
 */

export function cashMessages({ before, after }: Change<CashMovementRecord>, business: UserRecord): Message[] {
  if (before || !business.isletme) return [];
  const { gider, tutar, kategori, aciklama, kaynak } = after;
  const about = joinNonBlankWithDot([formatLira(tutar), kategori, aciklama]);
  if (kaynak === 'sayim') return tell([business.id], 'Kasa sayımında fark', about, 'bugun');
  return gider ? largePayment(tutar, about, business) : [];
}

export function supplierPaymentMessages(
  { before, after }: Change<SupplierMovement>,
  business: UserRecord,
): Message[] {
  const { tur, tutar, aciklama, kasaId } = after;
  // Paid from the desk, it is told with the expense there.
  if (before || !business.isletme || tur !== 'odeme' || kasaId) return [];
  return largePayment(tutar, joinNonBlankWithDot([formatLira(tutar), 'Toptancı', aciklama]), business);
}

const largePayment = (amount: number, about: string, { id, cikisEsigi }: UserRecord): Message[] =>
  cikisEsigi >= 1 && amount >= cikisEsigi ? tell([id], 'Büyük ödeme', about, 'bugun') : [];

export function supplierMessages(change: Change<SupplierRecord>, business: UserRecord): Message[] {
  if (!business.isletme) return [];
  const { ad } = change.after;
  if (!change.before) return tell([business.id], 'Yeni toptancı', ad, 'bugun');
  if (!turnedInto(change, 'vkn')) return [];
  return tell([business.id], 'Toptancının vergi numarası değişti', ad, 'bugun');
}

export function handoverMessages(change: Change<CashHandoverRecord>, business: UserRecord): Message[] {
  const { kisiUid, kisiAd, tutar, alinanTutar, durum, redSebebi } = change.after;
  if (!change.before && durum === 'bekliyor') {
    const about = joinNonBlankWithDot([kisiAd, formatLira(tutar)]);
    return tell(ownerAnd(business, 'muhasebe'), 'Nakit teslimi onay bekliyor', about, 'kasa');
  }
  const decision = change.before ? turnedInto(change, 'durum') : durum;
  if (!decision || decision === 'bekliyor') return [];
  const answer =
    decision === 'onaylandi'
      ? `${formatLira(alinanTutar)} teslim alındı`
      : joinNonBlankWithDot([`${formatLira(tutar)} teslim alınmadı`, redSebebi]);
  return tell([kisiUid], 'Nakit teslimin yanıtlandı', answer, 'cari');
}

export function staffMessages(change: Change<StaffMovementRecord>, business: UserRecord): Message[] {
  // Elsewhere nobody sees his account.
  if (!business.isletme) return [];
  const { kisiUid, kisiAd, tutar, aciklama, onayNotu } = change.after;
  if (turnedInto(change, 'onay') === 'itiraz') {
    const about = joinNonBlankWithDot([kisiAd, formatLira(tutar), onayNotu]);
    return tell(ownerAnd(business, 'muhasebe'), 'Elden ödeme alınmadı', about, 'cari');
  }
  if (change.before || !worksHere(business, kisiUid)) return [];
  const about = joinNonBlankWithDot([formatLira(tutar), aciklama]);
  return tell([kisiUid], 'Cari hesabına kayıt girildi', about, 'cari');
}
