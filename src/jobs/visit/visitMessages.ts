import { formatDate, formatTimeHm } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';
import { customerGreeting, messageClosing } from '#/model/customerMessages';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

type Customer = Pick<CustomerRecord, 'ad' | 'isletme'>;
const message = (customer: Customer, business: UserRecord, text: string) =>
  `${customerGreeting(customer.ad, customer.isletme)},\n${text}${messageClosing(business)}`;

export const onTheWayMessage = (customer: Customer, business: UserRecord, minutes: number) =>
  message(customer, business, `yola çıktık; yaklaşık ${minutes} dakika içinde yanınızda olacağız.`);

export function appointmentCancellationMessage(
  customer: Customer,
  business: UserRecord,
  { zaman, tur }: Pick<AppointmentRecord, 'zaman' | 'tur'>,
): string {
  const what = tur === 'gorusme' || isSalesRepresentative(business) ? 'görüşmemiz' : 'randevunuz';
  const when = formatDate(zaman, 'd MMMM EEEE');
  const hour = formatTimeHm(zaman);
  return message(
    customer,
    business,
    `${when} saat ${hour} için planlanan ${what} iptal edilmiştir. Yeni bir gün belirlemek isterseniz bu numaradan bize ulaşabilirsiniz.`,
  );
}
