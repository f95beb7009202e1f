import type { FormSignature } from '#/field/formpdf/buildServiceFormPdf';
import type { AppointmentRecord } from '#/model/appointment';
import type { JobRecord } from '#/model/job';
import type { SavedSignature } from '#/model/savedSignature';

type Saved = SavedSignature | null | undefined;

/**
 * In a team nobody signs before the last check has approved the work; then its technician does, or whoever approved
 * it when the technician has no signature.
 */
export function teamSignature(
  visit: AppointmentRecord | null | undefined,
  technician: Saved,
): FormSignature | undefined {
  if (visit?.kontrol !== 'tamam') return undefined;
  const tarih = visit.kontrolTarihi;
  if (technician?.png) return { png: technician.png, ad: visit.atananAd.trim() || technician.ad, tarih };
  return visit.kontrolImza ? { png: visit.kontrolImza, ad: visit.kontrolEden, tarih } : undefined;
}

/** Who works alone signs on the day of the job. */
export const ownerSignature = (saved: Saved, ad: string, tarih: Date): FormSignature | undefined =>
  saved?.png ? { png: saved.png, ad, tarih } : undefined;

/** In a team the office writes the job: its form names who was at the customer's. */
export const jobOfTechnician = (job: JobRecord, visit: AppointmentRecord | null | undefined): JobRecord => ({
  ...job,
  yapan: visit?.atananAd.trim() || job.yapan,
});
