import { cancellation } from '#/model/cancellation';
import { dateOrNow, oneOf, type RecordOf, record, text, textOr, whole } from '#/model/record';

// Older payments, each kind in a collection of its own. They are read and cancelled, never written anew.

export const technicianPayment = record({
  ustaUid: text,
  ustaAd: text,
  tutar: whole,
  tur: oneOf(['avans', 'odeme'], 'odeme'),
  tarih: dateOrNow,
  yazan: text,
  not: text,
  kasaId: text,
  iptal: cancellation,
});
export type TechnicianPaymentRecord = RecordOf<typeof technicianPayment>;

export const salaryPayment = record({
  kisiId: text,
  ad: text,
  donem: text,
  tutar: whole,
  yontem: textOr('Havale'),
  tarih: dateOrNow,
  not: text,
  kasaId: text,
  iptal: cancellation,
});
export type SalaryPaymentRecord = RecordOf<typeof salaryPayment>;

export const commissionPayment = record({
  satisciUid: text,
  satisciAd: text,
  donem: text,
  tutar: whole,
  tarih: dateOrNow,
  kasaId: text,
  iptal: cancellation,
});
export type CommissionPaymentRecord = RecordOf<typeof commissionPayment>;
