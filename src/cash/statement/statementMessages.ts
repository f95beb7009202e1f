import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { CustomerRecord } from '#/model/customer';
import { customerGreeting, messageClosing } from '#/model/customerMessages';
import type { UserRecord } from '#/model/user';

interface Letter {
  customer: CustomerRecord;
  business: UserRecord;
  now: Date;
}

const letterOf = ({ customer, business }: Letter, text: string) =>
  `${customerGreeting(customer.ad, customer.isletme)},\n${text}${messageClosing(business)}`;

/** Tells the customer what he owes, without pressing him. */
export const balanceMessageText = (balance: number, letter: Letter): string =>
  letterOf(
    letter,
    balance < 1
      ? 'hesabınızda ödenmemiş tutar bulunmamaktadır. İlginiz için teşekkür ederiz.'
      : `${formatDateLong(letter.now)} itibarıyla hesabınızda ödenmemiş ${formatLira(balance)} bulunmaktadır. Hesap dökümünü isterseniz paylaşabiliriz; ödeme ya da sorunuz için bu numaradan bize ulaşabilirsiniz.`,
  );

/** Goes with the statement. */
export const statementShareText = (letter: Letter): string =>
  letterOf(
    letter,
    `${formatDateLong(letter.now)} tarihli hesap ekstreniz ektedir. Sorunuz olursa bu numaradan bize ulaşabilirsiniz.`,
  );
