/*
 * Builds the Turkish sentences the form panel shows about signature, cancellation and approval.
 * They are plain functions of the records passed in, which lets the tests check them without a
 * screen.
 */
import type { FormSignature } from '#/field/formpdf/buildServiceFormPdf';
import { formatDateDdMmYyyy, formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { cancellationLine } from '#/model/cancellation';
import type { JobRecord } from '#/model/job';
import { takenOverBy } from '#/model/jobOfVisit';

/** Where the form stands. A signed one says who signed. */
export function formStateText(
  { iptal, ...job }: JobRecord,
  visit: AppointmentRecord | null | undefined,
  formNo: number,
  canClose: boolean,
) {
  // Cancelling is tested first, so even a signed form reads as cancelled.
  if (iptal) {
    return `Form kayıtta (No ${formNo}). ${cancellationLine(iptal)}; form saklanır ve yazdırılır, müşteriye gönderilmez; imza ve fotoğraf eklenmez.`;
  }
  // The signature may come from the job or from its visit. `beforePrice` marks one given at
  // handover, when the amount was not yet part of it.
  const { imza, imzaAd, imzaTarihi, beforePrice } = takenOverBy(job, visit);
  if (imza) {
    // A missing date drops out together with its dot: 'Kaan Akın · 28 Aralık 12:00' with one, 'Ece
    // Öz' without.
    const signer = joinNonBlankWithDot([imzaAd, imzaTarihi ? formatDayMonthTime(imzaTarihi) : '']);
    return beforePrice
      ? `Müşteri işi teslim alırken imzaladı: ${signer}. Tutarı da imzalatmak isteğe bağlı.`
      : `Müşteri imzaladı: ${signer}`;
  }
  const next = canClose ? ' Bitince işi kapat.' : '';
  return `Form kayıtta (No ${formNo}). İmzalatmak ve müşteriye göndermek isteğe bağlı.${next}`;
}

export const approvalText = ({ ad, tarih }: FormSignature) =>
  joinNonBlankWithDot([`Teslim onaylandı: ${ad}`, tarih ? formatDateDdMmYyyy(tarih) : '']);
