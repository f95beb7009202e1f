import { notReceivedNote } from '#/cash/cancel/collectionCancelTexts';
import type { DataRepository } from '#/data/repository';
import { jobStockWrites } from '#/jobs/record/jobStockWrites';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { AppointmentRecord } from '#/model/appointment';
import { type JobRecord, jobWorkSummary } from '#/model/job';
import type { Write } from '#/model/writes';

/** What hangs on a job, as the server has it. */
export interface JobSurroundings {
  /** Payments were taken on it, even if they were cancelled later. */
  isPaid: boolean;
  appointment: AppointmentRecord | null;
}

/** Why a job has to stay on record; undefined when it may go. */
export function jobDeletionBlocker(
  job: JobRecord,
  { isPaid, appointment }: JobSurroundings,
): string | undefined {
  if (job.iptal) return 'İptal edilen iş silinmez.';
  if (job.formNo !== null) return `Servis formu numarası verilmiş (No ${job.formNo}).`;
  if (job.imza) return 'Müşteri formu imzalamış.';
  if (job.odenen > 0) return 'Bu işe ödeme alınmış.';
  if (isPaid) return 'Bu işin ödeme kaydı var.';
  if (!appointment) return undefined;
  if (appointment.formNo !== null) return 'Randevusunun servis formu var.';
  if (appointment.musteriImza || appointment.kontrolImza) return 'Randevusu imzalı.';
  if (appointment.hakedisOdeme) return 'Ustanın hak edişi ödenmiş.';
  return appointment.hakedis >= 1 ? "Ustanın hak edişi yazılmış; önce Hak ediş'te sıfırla." : undefined;
}

export function cancelJobQuestion(
  job: JobRecord,
  { rights, isBusinessAccount }: Pick<DataRepository, 'rights' | 'isBusinessAccount'>,
): string {
  const form = job.formNo === null ? '' : `, form no ${job.formNo}`;
  const refund = rights.usesCashDesk
    ? `müşteriye geri verirsen sonra "Parayı iade et" de. ${notReceivedNote}`
    : 'geri verilecekse patron ya da muhasebe iade eder, bildirimlerinde görür.';
  const paid = `Alınan ${formatLira(job.odenen)} kasada kalır; ${refund} `;
  const takesBack = !isBusinessAccount && job.malzemeler.some(({ stokId }) => stokId);
  const stock = takesBack
    ? 'Stoktan düşülen malzeme geri eklenir; kullanıldıysa stok kartında miktarı düzelt.'
    : 'Stok değişmez.';
  const visit = job.randevuId ? ' Randevusu bitmiş görünür; gidilecekse yeni randevu ver.' : '';
  return `${jobWorkSummary(job)}, ${formatDateLong(job.tarih)}${form}. ${job.odenen >= 1 ? paid : ''}${stock}${visit}`;
}

export const deleteJobQuestion = (job: JobRecord) =>
  `${jobWorkSummary(job)}, ${formatDateLong(job.tarih)}. Formu, imzası ve ödemesi yok${
    job.randevuId ? '; randevusu da silinir' : ''
  }. Stoktan düşülen malzeme geri eklenir.`;

/** The visit goes with its job; the server then takes back the material that was asked for it. */
export function jobDeletionWrites(
  repository: DataRepository,
  job: JobRecord,
  { appointment }: Pick<JobSurroundings, 'appointment'>,
): Write[] {
  return [
    { path: repository.path('isler', job.id), delete: true },
    ...(appointment ? [{ path: repository.path('randevular', appointment.id), delete: true } as const] : []),
    ...jobStockWrites(repository, { jobId: job.id, before: job.malzemeler, after: [] }),
  ];
}
