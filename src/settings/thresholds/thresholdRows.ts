import { formatLira } from '#/kit/text/money';
import { isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';

export type Threshold = 'quote' | 'purchase' | 'count' | 'payment';

/** The limits that this person may set, each with what it does at present. */
export function thresholdRows(person: UserRecord, business: UserRecord) {
  if (isEmployeeUser(person)) return [];
  const { isletme, onayEsigi, mudurIndirimSiniri, satinAlmaEsigi, sayimEsigi, cikisEsigi } = business;
  const rows: { threshold: Threshold; title: string; subtitle: string; isShown: boolean }[] = [
    {
      threshold: 'quote',
      title: 'Teklif onay sınırı',
      subtitle: `${
        onayEsigi ? `${formatLira(onayEsigi)} altı indirimsiz teklif onaysız gider` : 'Her teklif onaya gider'
      } · müdür %${mudurIndirimSiniri} indirime kadar onaylar`,
      isShown: isletme,
    },
    {
      threshold: 'purchase',
      title: 'Satın alma onay sınırı',
      subtitle: `${formatLira(satinAlmaEsigi)} üstü talep sana ya da müdüre gelir`,
      isShown: isletme,
    },
    {
      threshold: 'count',
      title: countThresholdTitle(business),
      subtitle: isletme
        ? `${formatLira(sayimEsigi)} altı farkı muhasebe de onaylar; üstünü sen onaylarsın`
        : `Sayımda ${formatLira(sayimEsigi)} üstü fark çıkan kalem yeniden sayılır`,
      isShown: !isSalesRepresentative(business),
    },
    {
      threshold: 'payment',
      title: 'Büyük ödeme bildirimi',
      subtitle: cikisEsigi
        ? `${formatLira(cikisEsigi)} ve üstü ödeme sana bildirilir`
        : 'Kapalı · yeni toptancı yine bildirilir',
      isShown: isletme,
    },
  ];
  return rows.filter(({ isShown }) => isShown);
}

export const countThresholdTitle = (business: UserRecord) =>
  business.isletme ? 'Sayım onay sınırı' : 'Sayım uyarı sınırı';

/** "12", "%12" and "12 %" are 12; "12,5" is no whole percentage. Undefined outside of 0 to `most`. */
export function enteredPercent(typed: string, most: number): number | undefined {
  const text = typed.replaceAll('%', '').trim();
  return /^\d+$/.test(text) && Number(text) <= most ? Number(text) : undefined;
}
