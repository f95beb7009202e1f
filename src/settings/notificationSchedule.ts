/*
 * Words the notification schedule for one person. Somebody who isn't an employee gets one of two
 * fixed texts, by the kind of business; for an employee the sentences are picked by his
 * departments and by whether the business has a team, then joined in a fixed order.
 */
import type { Department } from '#/model/departments';
import { officeDuties } from '#/model/rights';
import { isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';

/** What this person is told, and when: stands on the notifications card. */
export function notificationScheduleText(person: UserRecord, business: UserRecord): string {
  if (!isEmployeeUser(person)) {
    return isSalesRepresentative(business)
      ? "Akşam 18:00'de yarının görüşmeleri, dönüş günü gelen teklifler o gün 10:00'da bildirilir."
      : "Akşam 18:00'de yarının işleri, sabah 09:00'da bakımı gelen cihazlar bildirilir.";
  }
  const inTeam = business.isletme;
  // True when he is in at least one of the given departments.
  const has = (...duties: Department[]) => duties.some((duty) => person.departmanlar.includes(duty));
  const plans = has(...officeDuties);
  // A condition that fails leaves false in the list, which the filter below drops. The last entry
  // has a text either way, so an employee's card is never empty.
  const sentences = [
    !inTeam && "Akşam 18:00'de yarınki işlerin bildirilir.",
    inTeam && plans && "Akşam 18:00'de ekibin yarınki işleri bildirilir.",
    (!inTeam || plans || has('satis')) && "Teklifin dönüş günü gelince o gün 10:00'da hatırlatılır.",
    inTeam && has('muhasebe') && 'Ödenecek giderler ödeme günü sabahı hatırlatılır.',
    !inTeam || plans || has('satis', 'depo', 'muhasebe')
      ? 'Stokta azalan ürün ve ekipten sana gelen işler anında bildirilir.'
      : 'Ekipten sana gelen işler ve haberler anında bildirilir.',
  ];
  return sentences.filter(Boolean).join(' ');
}
