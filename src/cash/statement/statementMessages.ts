/*
 * Writes the two texts that go to a customer, one about the balance and one to go with the
 * statement, both wrapped by customerLetter. A balance below 1 lira, credit included, is told as
 * nothing unpaid, without an amount; from 1 lira on the text names the date and the sum.
 */
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { CustomerRecord } from '#/model/customer';
import { customerLetter } from '#/model/customerMessages';
import type { UserRecord } from '#/model/user';

interface Letter {
  customer: CustomerRecord;
  business: UserRecord;
  now: Date;
}

/** Tells the customer what he owes, without pressing him. */
export const balanceMessageText = (balance: number, { customer, business, now }: Letter): string =>
  customerLetter(
    customer,
    business,
    balance < 1
      ? 'hesabınızda ödenmemiş tutar bulunmamaktadır. İlginiz için teşekkür ederiz.'
      : `${formatDateLong(now)} itibarıyla hesabınızda ödenmemiş ${formatLira(balance)} bulunmaktadır. Hesap dökümünü isterseniz paylaşabiliriz; ödeme ya da sorunuz için bu numaradan bize ulaşabilirsiniz.`,
  );

/** Goes with the statement. */
export const statementShareText = ({ customer, business, now }: Letter): string =>
  customerLetter(
    customer,
    business,
    `${formatDateLong(now)} tarihli hesap ekstreniz ektedir. Sorunuz olursa bu numaradan bize ulaşabilirsiniz.`,
  );
