import type { Writing } from '#/data/repository';
import { depotListOfSelfDoneWork } from '#/jobs/record/depotListOfSelfDoneWork';
import { isNotBlank, splitCommaList } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import type { JobRecord } from '#/model/job';
import { materialLines, newMaterialLine } from '#/model/materialLine';
import type { Write } from '#/model/writes';

/**
 * Who did a visit himself and leaves its price to others ends it as a technician does: without a written job it goes to
 * the final check, and waits for its amount afterwards. What he has written stands on the visit for whoever adds it.
 */
export function unpricedWorkWrites(visit: AppointmentRecord, job: JobRecord, writing: Writing): Write[] {
  const { ariza, islemler, malzemeler, not, cihazId, cihazBaslik, tarih } = job;
  // The complaint opens with the visit's own words; what was added to them may stand on a new line.
  const reasons = `${visit.aciklama}\n${ariza}`.replaceAll('\n', ', ');
  const work = [...splitCommaList(reasons), ...islemler, not.trim()].filter(isNotBlank);
  const update = {
    durum: 'tamam',
    kontrol: 'bekliyor',
    baslama: tarih,
    yapan: writing.repository.actorName,
    aciklama: [...new Set(work)].join(', '),
    ...(malzemeler.length > 0 && { kullanilan: materialLines.write(malzemeler.map(newMaterialLine)) }),
    ...(cihazId && { cihazId, cihazBaslik }),
  };
  return [
    ...depotListOfSelfDoneWork(visit, malzemeler, writing),
    { path: writing.repository.path('randevular', visit.id), update },
  ];
}
