import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { formatLira } from '#/kit/text/money';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

interface Overpayment {
  amount: number;
  due: number;
  /** Of work whose VAT is a debt of its own. */
  vatChoice?: UserRecord['fiyatKdv'];
}

/** More money than is owed may be a slip, or the VAT of a job: that is a debt of its own. */
export function confirmOverpayment(
  { person, rights }: DataRepository,
  { amount, due, vatChoice }: Overpayment,
): Promise<boolean> {
  const mayWriteDebt = rights.usesCashDesk && !isSalesRepresentative(person);
  const ofVat =
    vatChoice === 'haric' && mayWriteDebt
      ? ' Fazlası KDV ise vazgeç: KDV borcu yoksa "Borç yaz" ile ekle, ikisini müşterinin kartındaki "Ödeme al" ile al.'
      : '';
  return confirmAction({
    title: 'Tutar kalandan fazla',
    text: `Kalan ${formatLira(due)}, sen ${formatLira(amount)} yazdın. ${formatLira(amount)} ödeme olarak yazılsın mı?${ofVat}`,
    yes: 'Evet, kaydet',
    destructive: false,
  });
}
