import type { AppointmentRecord } from '#/model/appointment';
import type { MaterialLine } from '#/model/materialLine';
import { newMaterialRequest } from '#/model/materialRequest';

type Visit = Pick<
  AppointmentRecord,
  'id' | 'musteriAd' | 'atananUid' | 'atananAd' | 'zaman' | 'aciklama' | 'durum'
>;

/** What the depot lays out for a job, as a new request. */
export const appointmentMaterialList = (
  visit: Visit,
  lines: readonly MaterialLine[],
  sentBy: string,
  now: Date,
) =>
  newMaterialRequest(
    {
      tur: 'liste',
      ad: 'Malzeme listesi',
      adet: lines.length,
      kalemler: [...lines],
      randevuId: visit.id,
      musteriAd: visit.musteriAd,
      ...followedByMaterialList(visit),
      gonderenAd: sentBy,
      randevuIptal: visit.durum === 'iptal',
    },
    now,
  );

/** What a list takes from its appointment whenever that changes, until the depot has handed it over. */
export const followedByMaterialList = ({ atananUid, atananAd, zaman, aciklama }: Omit<Visit, 'id'>) => ({
  ustaUid: atananUid ?? '',
  ustaAd: atananAd,
  zaman,
  isAdi: aciklama.trim(),
});
