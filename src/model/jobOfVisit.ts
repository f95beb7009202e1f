import { compareByDateDescending } from '#/kit/text/order';
import type { AppointmentRecord } from '#/model/appointment';
import { type JobRecord, job } from '#/model/job';

/** When the work was done, as its form prints it: a visit may begin on another day than was planned. */
export const dayOfWork = ({ baslama, zaman }: Pick<AppointmentRecord, 'baslama' | 'zaman'>) =>
  baslama ?? zaman;

/** Its technician, or who ended one that nobody had been given. */
export const whoDidVisit = ({ atananAd, yapan }: Pick<AppointmentRecord, 'atananAd' | 'yapan'>) =>
  atananAd.trim() || yapan;

/** A visit as the job that it isn't booked as: what was done and used, without any money. */
export function jobOfVisit(visit: AppointmentRecord, formNo: number | null): JobRecord {
  const work = visit.aciklama.trim();
  const used = visit.kullanilan ?? visit.malzemeListesi;
  const tarih = dayOfWork(visit);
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
    yapan: whoDidVisit(visit),
    imza: visit.musteriImza || null,
    imzaAd: visit.musteriImzaAd,
    imzaTarihi: visit.musteriImzaTarihi,
  };
}

type Signed = Pick<JobRecord, 'imza' | 'imzaAd' | 'imzaTarihi'>;
type Visited = Pick<AppointmentRecord, 'musteriImza' | 'musteriImzaAd' | 'musteriImzaTarihi'>;

/**
 * Who has taken the work over. Until the customer signs the job with its price, his signature from the end of the
 * visit stands for the work alone: the office wrote the price later.
 */
export function takenOverBy(
  { imza, imzaAd, imzaTarihi }: Signed,
  visit: Visited | null | undefined,
): Signed & { beforePrice: boolean } {
  return imza || !visit?.musteriImza
    ? { imza, imzaAd, imzaTarihi, beforePrice: false }
    : {
        imza: visit.musteriImza,
        imzaAd: visit.musteriImzaAd,
        imzaTarihi: visit.musteriImzaTarihi,
        beforePrice: true,
      };
}

export interface DoneWork extends JobRecord {
  /** Where no job was written. Its money stands elsewhere: in the sale or the contract for which somebody went there. */
  visit?: AppointmentRecord;
  /** The final check found something missing: somebody has to go there again. */
  isSentBack?: boolean;
}

/** All that was done for a customer, the newest first: also what was sold or agreed on before, and is no job itself. */
export function workHistory(jobs: readonly JobRecord[], visits: readonly AppointmentRecord[]): DoneWork[] {
  const booked = new Set(jobs.map(({ randevuId }) => randevuId));
  const alone = visits
    .filter(({ id, tur, isId }) => tur === 'is' && !isId && !booked.has(id))
    .map((visit) => ({ ...jobOfVisit(visit, visit.formNo), visit }));
  const sentBack = new Set(visits.flatMap(({ id, kontrol }) => (kontrol === 'eksik' ? id : [])));
  return [...jobs, ...alone]
    .map((work) => (sentBack.has(work.randevuId ?? '') ? { ...work, isSentBack: true } : work))
    .sort(compareByDateDescending);
}
