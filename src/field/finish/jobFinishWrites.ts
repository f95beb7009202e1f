import type { Paths } from '#/data/repository';
import { installedDeviceRecord } from '#/field/finish/installedDevice';
import type { UnsavedCompletion } from '#/field/finish/unsavedCompletion';
import { checklistAnswer } from '#/model/checklist';
import { device } from '#/model/device';
import { jobPhoto } from '#/model/jobPhoto';
import { type MaterialLine, materialLines } from '#/model/materialLine';
import { materialRequestToMap, newMaterialRequest } from '#/model/materialRequest';
import { type Fields, union, type Write } from '#/model/writes';

export interface Technician {
  uid: string;
  name: string;
}

const isUsed = ({ miktar }: MaterialLine) => miktar > 0;

/**
 * Takes the job to the final check, with its proof and the material that it used: all or nothing. Its dates are the
 * moment when the technician pressed the button, and what left his vehicle has an id of the job: a finish that is
 * sent again changes nothing twice.
 */
export function jobFinishWrites(
  completion: UnsavedCompletion,
  technician: Technician,
  repository: Paths,
): Write[] {
  const { randevuId, tarih, kullanim } = completion;
  const fromVehicle = completion.arac.filter(isUsed);
  return [
    { path: repository.path('randevular', randevuId), update: appointmentFields(completion, fromVehicle) },
    ...(fromVehicle.length > 0
      ? [
          {
            path: repository.path('malzemeTalepleri', `kullanim_${randevuId}_${technician.uid}`),
            set: vehicleUseFields(completion, fromVehicle, technician),
          },
        ]
      : []),
    ...Object.entries(kullanim).map(([id, lines]) => ({
      path: repository.path('malzemeTalepleri', id),
      update: { kullanilan: materialLines.write(lines), kullanimTarihi: tarih },
    })),
  ];
}

/** Each by itself: a device is on the wall, whatever becomes of the job. */
export const installedDeviceWrites = (
  { randevuId, musteriId, cihazKayitlari }: UnsavedCompletion,
  repository: Paths,
): Write[] =>
  cihazKayitlari.map((typed) => ({
    path: repository.path('cihazlar', typed.id),
    set: device.whole(installedDeviceRecord(typed, { id: randevuId, musteriId })),
  }));

function appointmentFields(completion: UnsavedCompletion, fromVehicle: readonly MaterialLine[]): Fields {
  const { tarih, baslama, fotolar, imza, imzaAd, kontrol, kullanim } = completion;
  const deliveries = Object.values(kullanim);
  const used: MaterialLine[] = [
    ...deliveries
      .flat()
      .filter(isUsed)
      .map((line) => ({ ...line, kaynak: 'depo' as const })),
    ...fromVehicle.map((line) => ({ ...line, kaynak: 'arac' as const })),
  ];
  return {
    durum: 'tamam',
    kontrol: 'bekliyor',
    // The office may have put it to another day meanwhile, as work that nobody has begun.
    baslama,
    ...(fotolar.length > 0 && { fotolar: union(...fotolar.map(jobPhoto.write)) }),
    ...(imza && { musteriImza: imza, musteriImzaAd: imzaAd.trim(), musteriImzaTarihi: tarih }),
    ...(kontrol.length > 0 && { kontrolSonuclari: kontrol.map(checklistAnswer.write) }),
    // An empty list says that nothing of the delivered material was used.
    ...((deliveries.length > 0 || fromVehicle.length > 0) && { kullanilan: materialLines.write(used) }),
  };
}

const vehicleUseFields = (
  { randevuId, musteriAd, teklifId, aracTasiyici, tarih }: UnsavedCompletion,
  lines: MaterialLine[],
  technician: Technician,
): Fields =>
  materialRequestToMap(
    newMaterialRequest(
      {
        tur: 'kullanim',
        ad: 'Araçtan kullanım',
        adet: lines.length,
        kalemler: lines,
        randevuId,
        musteriAd,
        teklifId,
        tasiyici: aracTasiyici,
        ustaUid: technician.uid,
        ustaAd: technician.name,
        durum: 'teslim',
        tarih,
      },
      tarih,
    ),
  );
