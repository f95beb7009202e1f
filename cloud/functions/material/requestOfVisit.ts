import type { AppointmentRecord } from '#/model/appointment';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isSupplyAtDepot } from '#/model/materialRequestState';
import type { Fields, Write } from '#/model/writes';
import { changed } from '#cloud/functions/change';

/** What the depot still has follows its visit. */
export function requestOfVisit(
  request: MaterialRequestRecord,
  visit: AppointmentRecord,
  root: string,
): Write[] {
  const fields = isSupplyAtDepot(request) ? fieldsByVisit(request, visit) : {};
  return changed(`${root}/malzemeTalepleri/${request.id}`, request, fields);
}

function fieldsByVisit({ tur, durum }: MaterialRequestRecord, visit: AppointmentRecord): Fields {
  // What the final check has sent back may still need it.
  if (visit.durum === 'tamam') return { randevuBitti: visit.kontrol !== 'eksik' };
  // Asked for by somebody who hadn't heard yet: it ends like what was there, and comes back with the visit.
  if (visit.durum === 'iptal') {
    return { randevuIptal: true, ...(tur === 'ek' && durum === 'bekliyor' && { durum: 'iptal' }) };
  }
  // A list follows its appointment in more than this.
  if (tur === 'liste') return {};
  return visit.atananUid ? { ustaUid: visit.atananUid, ustaAd: visit.atananAd } : {};
}
