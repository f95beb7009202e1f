import type { AppointmentRecord } from '#/model/appointment';

/** What a salesperson asks the server for: the work day of his own sale. */
export const salesAppointmentPayload = (
  visit: AppointmentRecord,
  teklifId: string,
  promisedHours: number | null,
) => ({
  teklifId,
  randevuId: visit.id,
  zaman: visit.zaman.getTime(),
  sure: visit.sure < 1 ? 60 : visit.sure,
  aciklama: visit.aciklama,
  atananUid: visit.atananUid,
  oncelik: visit.oncelik,
  sozSaat: promisedHours ?? 0,
  musteriNot: visit.musteriNot,
  kontrolListesi: visit.kontrolListesi?.id,
  malzemeListesi: visit.malzemeListesi.map(({ ad, stokId }) => ({ ad: ad.trim(), stokId })),
});
