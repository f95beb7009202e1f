import type { Writing } from '#/data/repository';
import { stockQuantitiesById } from '#/jobs/record/jobStockWrites';
import type { AppointmentRecord } from '#/model/appointment';
import { appointmentMaterialList } from '#/model/appointmentMaterialList';
import type { LineItem } from '#/model/lineItem';
import { leastQuantity, newMaterialLine } from '#/model/materialLine';
import { materialRequestToMap } from '#/model/materialRequest';
import { currentActorName } from '#/model/rights';
import type { Write } from '#/model/writes';

/**
 * In a team stock leaves the depot, not the job: what somebody took for a visit that he did himself is asked for like
 * any other list, and counts once the depot hands it out. The list that was planned for the visit brings its own,
 * unless a technician has got that.
 */
export function depotListOfSelfDoneWork(
  { malzemeListesi, malzemeTalepId, malzemeAlan, ...visit }: AppointmentRecord,
  used: readonly LineItem[],
  { repository, now }: Pick<Writing, 'repository' | 'now'>,
): Write[] {
  const planned = stockQuantitiesById(malzemeTalepId && !malzemeAlan ? malzemeListesi : []);
  const lines = [...stockQuantitiesById(used)].flatMap(([stokId, quantity]) => {
    const miktar = quantity - (planned.get(stokId) ?? 0);
    const line = used.find((one) => one.stokId === stokId)!;
    return miktar > leastQuantity ? [newMaterialLine({ ...line, miktar })] : [];
  });
  if (lines.length === 0) return [];
  const sentBy = currentActorName(repository.person, repository.business);
  const list = appointmentMaterialList(visit, lines, sentBy, now);
  return [
    { path: repository.path('malzemeTalepleri', `liste_${visit.id}`), set: materialRequestToMap(list) },
  ];
}
