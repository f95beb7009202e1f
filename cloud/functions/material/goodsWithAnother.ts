import { type AppointmentRecord, appointment } from '#/model/appointment';
import { isSameMaterialLine, leastQuantity, type MaterialLine, newMaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import { isListRequest, isSupply, linesInHand } from '#/model/materialRequestState';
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
  const keep = withoutReturns(requests);
  const taken = requests
    .filter(
      (one) =>
        visit.durum !== 'tamam' &&
        isSupply(one) &&
        one.durum === 'teslim' &&
        one.ustaUid !== (visit.atananUid ?? ''),
    )
    .map((one) => ({ ...one, kept: keep(one) }))
    .filter(({ kept }) => kept.length > 0);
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
        kalemler: one.kept.map(newMaterialLine),
      })),
  });
  return Object.keys(update).length > 0 ? [{ path: `${root}/randevular/${visit.id}`, update }] : [];
}

/** What was brought back from the job can't have been used there. Each return counts once, of several deliveries too. */
function withoutReturns(requests: readonly MaterialRequestRecord[]) {
  const vehicleOf = ({ tasiyici, ustaUid }: MaterialRequestRecord) => tasiyici || ustaUid;
  const returned = requests
    .filter(({ tur, durum }) => tur === 'iade' && durum !== 'reddedildi')
    .flatMap((one) => materialRequestLines(one).map((line) => ({ ...line, vehicle: vehicleOf(one) })));
  return (delivery: MaterialRequestRecord): MaterialLine[] =>
    linesInHand(delivery)
      .map((line) => {
        let { miktar } = line;
        for (const back of returned) {
          if (back.vehicle !== vehicleOf(delivery) || !isSameMaterialLine(back, line)) continue;
          const taken = Math.min(back.miktar, miktar);
          back.miktar -= taken;
          miktar -= taken;
        }
        return { ...line, miktar };
      })
      .filter(({ miktar }) => miktar > leastQuantity);
}
