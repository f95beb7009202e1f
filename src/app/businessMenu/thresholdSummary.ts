import { formatLira } from '#/kit/text/money';
import { upperFirstUnlessName } from '#/kit/text/phrases';
import { isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';

/** What the entry of the limits says of them; empty for whoever has none to set. */
export function thresholdSummary(person: UserRecord, business: UserRecord): string {
  if (isEmployeeUser(person)) return '';
  const { isletme, onayEsigi, satinAlmaEsigi, sayimEsigi, cikisEsigi } = business;
  const counts = !isSalesRepresentative(business);
  if (!isletme) {
    return counts ? `Sayımda ${formatLira(sayimEsigi)} üstü fark çıkan kalem yeniden sayılır` : '';
  }
  const parts = [
    onayEsigi ? `teklif ${formatLira(onayEsigi)}` : 'her teklif onaya gider',
    `satın alma ${formatLira(satinAlmaEsigi)}`,
    ...(counts ? [`sayım ${formatLira(sayimEsigi)}`] : []),
    cikisEsigi ? `büyük ödeme ${formatLira(cikisEsigi)}` : 'büyük ödeme bildirimi kapalı',
  ];
  return upperFirstUnlessName(parts.join(' · '));
}
