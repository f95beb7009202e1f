import { type AppointmentRecord, appointment } from '#/model/appointment';
import { newMaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import type { Write } from '#/model/writes';

/**
 * Some depots write down in the evening what they have handed out. Its technician wasn't asked about it when he finished:
 * it counts as used, and whoever writes the price reads it on the visit. Who did the work himself has named his parts.
 */
export function usedAfterwards(
  request: MaterialRequestRecord,
  visit: AppointmentRecord | undefined,
  root: string,
): Write[] {
  const isUnnamed = request.randevuBitti && request.ustaUid && !request.kullanilan;
  // Sold work has its price.
  if (!isUnnamed || visit?.durum !== 'tamam' || visit.teklifId) return [];
  const lines = materialRequestLines(request)
    .filter(({ miktar }) => miktar > 0)
    .map((line) => ({ ...newMaterialLine(line), kaynak: 'depo' as const }));
  if (lines.length === 0) return [];
  const kullanilan = [...(visit.kullanilan ?? []), ...lines];
  return [
    { path: `${root}/randevular/${visit.id}`, update: appointment.changes({ kullanilan }, 'kullanilan') },
  ];
}
