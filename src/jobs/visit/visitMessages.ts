import { formatDate, formatTimeHm } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';
import { customerLetter } from '#/model/customerMessages';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

type Customer = Pick<CustomerRecord, 'ad' | 'isletme'>;

export const onTheWayMessage = (customer: Customer, business: UserRecord, minutes: number) =>
  customerLetter(customer, business, `yola çıktık; yaklaşık ${minutes} dakika içinde yanınızda olacağız.`);

export function appointmentCancellationMessage(
  customer: Customer,
  business: UserRecord,
  { zaman, tur }: Pick<AppointmentRecord, 'zaman' | 'tur'>,
): string {
  const what = tur === 'gorusme' || isSalesRepresentative(business) ? 'görüşmemiz' : 'randevunuz';
  const when = formatDate(zaman, 'd MMMM EEEE');
  const hour = formatTimeHm(zaman);
  return customerLetter(
    customer,
    business,
    `${when} saat ${hour} için planlanan ${what} iptal edilmiştir. Yeni bir gün belirlemek isterseniz bu numaradan bize ulaşabilirsiniz.`,
  );
}
