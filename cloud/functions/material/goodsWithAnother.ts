import { type AppointmentRecord, appointment } from '#/model/appointment';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isListRequest } from '#/model/materialRequestState';
import type { Write } from '#/model/writes';

/**
 * Handed over, a list stays with who got it. Whoever has the job now reads his name on the visit, or he would stand at
 * the customer's without the goods.
 */
export function goodsWithAnother(
  visit: AppointmentRecord,
  requests: readonly MaterialRequestRecord[],
  root: string,
): Write[] {
  const list = requests.find(
    (one) => isListRequest(one) && one.durum === 'teslim' && one.ustaUid !== visit.atananUid,
  );
  const malzemeAlan = list && visit.durum !== 'tamam' ? list.ustaAd : '';
  if (malzemeAlan === visit.malzemeAlan) return [];
  return [
    { path: `${root}/randevular/${visit.id}`, update: appointment.changes({ malzemeAlan }, 'malzemeAlan') },
  ];
}
