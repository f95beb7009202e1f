import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type MaterialRequestRecord, materialRequestSummary } from '#/model/materialRequest';
import type { UserRecord } from '#/model/user';
import { type Change, turnedInto } from '#cloud/functions/change';
import type { Message } from '#cloud/functions/cloud';
import { depotKeepers, tell } from '#cloud/functions/notify/tell';

/** Between the depot and the technician who waits for its material. */
export function materialMessages(change: Change<MaterialRequestRecord>, business: UserRecord): Message[] {
  const { before, after } = change;
  const { tur, durum, ustaUid, ustaAd, musteriAd, depoNotu } = after;
  if (!business.isletme) return [];
  const about = joinNonBlankWithDot([materialRequestSummary(after), ustaAd, musteriAd]);
  const toDepot = (title: string) => tell(depotKeepers(business), title, about, 'talep');
  const toTechnician = (title: string, body = about) => tell([ustaUid], title, body, 'arac');

  if (!before) {
    if (durum !== 'bekliyor') return [];
    if (tur === 'kabul') return toDepot('Mal kabul bekliyor');
    if (tur === 'satis') return toDepot('Satılan mal teslim bekliyor');
    return ['liste', 'ek', 'iade'].includes(tur) ? toDepot('Yeni malzeme talebi') : [];
  }
  if (tur !== 'liste' && tur !== 'ek') return [];
  const state = turnedInto(change, 'durum');
  if (state === 'hazir') return after.randevuBitti ? [] : toTechnician('Malzemen hazır');
  if (state === 'teslim') return toTechnician('Depo malzemeni teslim etti');
  const answer = turnedInto(change, 'ustaOnay');
  if (answer === 'duzeltme') return toDepot('Düzeltme istendi');
  if (answer === 'bekliyor' && before.ustaOnay === 'duzeltme') {
    return toTechnician('Depo düzeltmeni kabul etmedi', joinNonBlankWithDot([about, depoNotu]));
  }
  return [];
}
