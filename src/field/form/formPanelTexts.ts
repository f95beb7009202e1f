import type { FormSignature } from '#/field/formpdf/buildServiceFormPdf';
import { formatDateDdMmYyyy, formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { cancellationLine } from '#/model/cancellation';
import type { JobRecord } from '#/model/job';

/** Where the form stands. A signed one says who signed. */
export function formStateText(
  { iptal, imza, imzaAd, imzaTarihi }: JobRecord,
  formNo: number,
  canClose: boolean,
) {
  if (iptal) {
    return `Form kayıtta (No ${formNo}). ${cancellationLine(iptal)}; form saklanır ve yazdırılır, müşteriye gönderilmez; imza ve fotoğraf eklenmez.`;
  }
  if (imza) {
    const when = imzaTarihi ? formatDayMonthTime(imzaTarihi) : '';
    return joinNonBlankWithDot([`Müşteri imzaladı: ${imzaAd}`, when]);
  }
  const next = canClose ? ' Bitince işi kapat.' : '';
  return `Form kayıtta (No ${formNo}). İmzalatmak ve müşteriye göndermek isteğe bağlı.${next}`;
}

export const approvalText = ({ ad, tarih }: FormSignature) =>
  joinNonBlankWithDot([`Teslim onaylandı: ${ad}`, tarih ? formatDateDdMmYyyy(tarih) : '']);
