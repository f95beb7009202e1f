import { daysBetween } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { monthsPeriodLabel } from '#/kit/text/durations';
import { formatIbanGroups } from '#/kit/text/iban';
import { formatLira } from '#/kit/text/money';
import { isNotBlank, lowerFirstUnlessAbbreviation, tidyCommaList } from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { CustomerRecord } from '#/model/customer';
import { customerLetter } from '#/model/customerMessages';
import { type CustomerDeviceRecord, deviceIdentifierText } from '#/model/device';
import { type JobRecord, jobWorkSummary, warrantyEndDate } from '#/model/job';
import type { UserRecord } from '#/model/user';

interface Reminder {
  customer: Pick<CustomerRecord, 'ad' | 'isletme'>;
  business: Pick<UserRecord, 'firmaAdi'>;
}

/** Offers a visit before the warranty of a job ends, or soon after. */
export function warrantyReminderText(job: JobRecord, now: Date, { customer, business }: Reminder): string {
  const end = warrantyEndDate(job) ?? job.tarih;
  const hasEnded = daysBetween(end, now) < 0;
  const [device, ...details] = job.cihazBaslik.split(' · ').filter(isNotBlank);
  const detail = details.length > 0 ? ` (${details.join(', ')})` : '';
  // "Arıza" as a kind of work: "yaptığımız arıza" would be the fault that we made.
  const done = toLowerCaseTr(jobWorkSummary(job)).replace(/(?<=^|, )arıza(?=,|$)/, 'arıza onarımı');
  const work = `${device ? `${device}${detail} cihazınıza ` : ''}yaptığımız ${done}`;
  return customerLetter(
    customer,
    business,
    `${formatDateLong(job.tarih)} tarihinde ${work} işleminin garantisi ${formatDateLong(end)} tarihinde ` +
      `${hasEnded ? 'sona ermiştir. Bir' : 'sona eriyor. Garanti bitmeden bir'} kontrol ya da bakım yapmamızı ` +
      'isterseniz size uygun günü bildirmeniz yeterli; randevunuzu oluşturalım.',
  );
}

/** Says that a device's maintenance has come, and asks for a day. */
export function maintenanceReminderText(
  device: CustomerDeviceRecord,
  { customer, business }: Reminder,
): string {
  const name = deviceReminderPhrase(device);
  const period = device.bakimAy >= 1 ? `${monthsPeriodLabel(device.bakimAy)} ` : '';
  return customerLetter(
    customer,
    business,
    `${name ? `${name} cihazınızın` : 'Cihazınızın'} ${period}bakım zamanı gelmiştir. Size uygun bir gün ` +
      'bakımını yapmak isteriz; hangi gün uygun olduğunu bildirirseniz randevunuzu oluşturalım.',
  );
}

/** "Demirdöküm kombi (24 kW, salon)" */
function deviceReminderPhrase(device: CustomerDeviceRecord): string {
  const kind = lowerFirstUnlessAbbreviation(device.tur.trim() || device.meslekAdi);
  const name = [device.marka.trim(), kind].filter(isNotBlank).join(' ');
  const details = [deviceIdentifierText(device), lowerFirstUnlessAbbreviation(device.konum)].filter(
    isNotBlank,
  );
  return name && details.length > 0 ? `${name} (${details.join(', ')})` : name;
}

/**
 * Asks for money that is owed. `title` says what for; "" when it is for several jobs. `overpaid` was taken off it: the
 * customer would wonder at the sum.
 */
export function paymentReminderText(
  amount: number,
  title: string,
  { customer, business, overpaid = 0 }: Reminder & { business: Pick<UserRecord, 'iban'>; overpaid?: number },
): string {
  const about = tidyCommaList(title);
  const account = business.iban.trim() && ['', 'Havale/EFT için IBAN:', formatIbanGroups(business.iban)];
  const owner = account && business.firmaAdi.trim();
  const text = [
    `${about ? `${about} için ` : ''}kalan ödemeniz ${formatLira(amount)}.`,
    ...(overpaid >= 1 ? [`Daha önce fazla ödediğiniz ${formatLira(overpaid)} bu tutardan düşülmüştür.`] : []),
    ...(account || []),
    ...(owner ? [owner] : []),
    '',
    'Ödemeyi yaptığınızda bu numaradan haber vermeniz yeterli.',
  ];
  return customerLetter(customer, business, text.join('\n'));
}
