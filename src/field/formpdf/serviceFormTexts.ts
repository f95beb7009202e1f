/*
 * Makes the wording of a service form: its number and file name, the customer's details, the stamp
 * of a cancelled job and the letter sent with the PDF. The customer's name takes two steps:
 * serviceFormCustomerBlock gathers what the job and visit remember, and serviceFormCustomerName
 * uses that only where there is no customer record.
 */
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatPhoneTr } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { type CustomerRecord, customerDisplayName, customerNameForDocuments } from '#/model/customer';
import { customerLetter } from '#/model/customerMessages';
import type { JobRecord } from '#/model/job';
import { printedAuthor } from '#/model/rights';
import type { UserRecord } from '#/model/user';

/** "0042" */
export const formNumberText = (formNo: number) => String(formNo).padStart(4, '0');

/**
 * Form 42 becomes servis-formu-0042.pdf; padding only fills up, so 12345 keeps its five digits.
 */
export const serviceFormFileName = (formNo: number) => `servis-formu-${formNumberText(formNo)}.pdf`;

/** Who the form is for, as a job or visit remembers him. */
export type FormCustomer = Pick<CustomerRecord, 'ad' | 'adres' | 'tel' | 'isletme'>;

/**
 * The job's name wins and the visit's stands in when it is blank. Address and phone come from the
 * visit alone, so without one they are empty texts.
 */
export const serviceFormCustomerBlock = (
  job: Pick<JobRecord, 'musteriAd'>,
  visit?: AppointmentRecord | null,
): FormCustomer => ({
  ad: job.musteriAd.trim() || (visit?.musteriAd.trim() ?? ''),
  adres: visit?.musteriAdres.trim() ?? '',
  tel: visit?.musteriTel.trim() ?? '',
  isletme: visit?.musteriIsletme ?? false,
});

export function serviceFormCustomerName(
  customer: CustomerRecord | undefined,
  onRecord: FormCustomer,
): string {
  // The record replaces the remembered details as a whole; a blank field in it isn't filled from
  // them.
  const { ad, tel, isletme } = customer ?? onRecord;
  const name = customerNameForDocuments(ad, isletme);
  if (name) return name;
  return customer ? customerDisplayName(customer) : ad.trim() || formatPhoneTr(tel) || '-';
}

/** "İPTAL EDİLDİ · Müşteri vazgeçti · Elif Şahin · 28.12.2026" */
export function cancellationStampText(
  { iptal }: Pick<JobRecord, 'iptal'>,
  business: UserRecord,
): string | undefined {
  // No stamp for a job that wasn't cancelled.
  if (!iptal) return undefined;
  const { sebep, eden, tarih } = iptal;
  return joinNonBlankWithDot([
    'İPTAL EDİLDİ',
    sebep,
    printedAuthor(eden, business),
    tarih ? formatDateDdMmYyyy(tarih) : '',
  ]);
}

interface FormLetter {
  customer: Pick<FormCustomer, 'ad' | 'isletme'>;
  formNo: number;
  business: UserRecord;
  hasCode: boolean;
}

/** Goes to the customer with the form. */
export function serviceFormShareText({ customer, formNo, business, hasCode }: FormLetter): string {
  // Begins with a space because it is joined straight onto the sentence before it.
  const code = hasCode ? ' Formdaki QR kodu okutarak belgeyi doğrulayabilirsiniz.' : '';
  return customerLetter(
    customer,
    business,
    `Yaptığımız işin servis formu (No ${formNumberText(formNo)}) ektedir.${code}`,
  );
}
