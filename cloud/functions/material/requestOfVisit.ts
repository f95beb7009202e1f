import type { AppointmentRecord } from '#/model/appointment';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { awaitsTechnicianConfirmation, isSupply, isSupplyAtDepot } from '#/model/materialRequestState';
import type { Fields, Write } from '#/model/writes';
import { changed } from '#cloud/functions/change';

/**
 * What the depot still has follows its visit; and once that is done, what its technician hasn't counted: he finished it on
 * a phone that hadn't heard of the delivery.
 */
export function requestOfVisit(
  request: MaterialRequestRecord,
  visit: AppointmentRecord,
  root: string,
): Write[] {
  const isUnheard =
    visit.durum === 'tamam' &&
    isSupply(request) &&
    awaitsTechnicianConfirmation(request) &&
    request.ustaUid === visit.atananUid;
  const fields = isSupplyAtDepot(request) || isUnheard ? fieldsByVisit(request, visit) : {};
  return changed(`${root}/malzemeTalepleri/${request.id}`, request, fields);
}

function fieldsByVisit({ tur, durum }: MaterialRequestRecord, visit: AppointmentRecord): Fields {
  // What the final check has sent back may still need it. Who fetches it then isn't asked again what he used.
  if (visit.durum === 'tamam') return { randevuBitti: visit.kontrol !== 'eksik' || durum === 'teslim' };
  // Asked for by somebody who hadn't heard yet: it ends like what was there, and comes back with the visit.
  if (visit.durum === 'iptal') {
    return { randevuIptal: true, ...(tur === 'ek' && durum === 'bekliyor' && { durum: 'iptal' }) };
  }
  // A list follows its appointment in more than this.
  if (tur === 'liste') return {};
  return visit.atananUid ? { ustaUid: visit.atananUid, ustaAd: visit.atananAd } : {};
}
