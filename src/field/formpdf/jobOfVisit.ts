import type { AppointmentRecord } from '#/model/appointment';
import { type JobRecord, job } from '#/model/job';

/** A visit as the job that it isn't booked as yet, for its form: what was done and used, without any money. */
export function jobOfVisit(visit: AppointmentRecord, formNo: number): JobRecord {
  const work = visit.aciklama.trim();
  const used = visit.kullanilan ?? visit.malzemeListesi;
  const tarih = visit.baslama ?? visit.zaman;
  return {
    ...job.read(visit.id, {}, tarih),
    musteriId: visit.musteriId,
    cihazId: visit.cihazId,
    cihazBaslik: visit.cihazBaslik,
    tarih,
    islemler: work ? [work] : [],
    malzemeler: used
      .filter((line) => line.miktar > 0)
      .map(({ ad, miktar, birim }) => ({ stokId: null, ad, miktar, birim, birimFiyat: 0, birimMaliyet: 0 })),
    formNo,
    randevuId: visit.id,
    imza: visit.musteriImza || null,
    imzaAd: visit.musteriImzaAd,
    imzaTarihi: visit.musteriImzaTarihi,
  };
}
