import { type AppointmentRecord, appointment } from '#/model/appointment';
import { keptDeliveries } from '#/model/keptDeliveries';
import { newMaterialLine } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isListRequest } from '#/model/materialRequestState';
import type { Write } from '#/model/writes';

/**
 * Handed over, goods stay with who got them. Whoever has the job now reads on the visit who that is, or he would stand
 * at the customer's without them; and what it is, for he may fetch it there and has to say at the end what he used.
 */
export function goodsWithAnother(
  visit: AppointmentRecord,
  requests: readonly MaterialRequestRecord[],
  root: string,
): Write[] {
  const kept = keptDeliveries(requests);
  const taken = requests.filter(
    (one) => visit.durum !== 'tamam' && kept.get(one.id)?.length && one.ustaUid !== (visit.atananUid ?? ''),
  );
  const update = appointment.edited(visit, {
    ...visit,
    malzemeAlan: taken.find((one) => isListRequest(one) && one.ustaUid)?.ustaAd ?? '',
    alinanMalzeme: taken
      .filter(({ kullanilan }) => !kullanilan)
      .map((one) => ({
        talepId: one.id,
        ustaAd: one.ustaAd,
        // Before he has counted them, they are in no vehicle's book.
        tasiyici: one.zimmeteYazildi ? one.tasiyici : '',
        kalemler: kept.get(one.id)!.map(newMaterialLine),
      })),
  });
  return Object.keys(update).length > 0 ? [{ path: `${root}/randevular/${visit.id}`, update }] : [];
}
