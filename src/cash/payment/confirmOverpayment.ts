import { confirmAction } from '#/kit/dialogs/confirmAction';
import { formatLira } from '#/kit/text/money';
import type { UserRecord } from '#/model/user';

/** More money than is owed may be a slip, or VAT that nobody has written as a debt yet. */
export const confirmOverpayment = (amount: number, due: number, vatChoice: UserRecord['fiyatKdv']) =>
  confirmAction({
    title: 'Tutar kalandan fazla',
    text: `Kalan ${formatLira(due)}, sen ${formatLira(amount)} yazdın. ${formatLira(amount)} ödeme olarak kasaya yazılsın mı?${
      vatChoice === 'haric' ? ' Fazlası KDV ise vazgeç; önce "Borç yaz" ile KDV\'yi ekle.' : ''
    }`,
    yes: 'Evet, kaydet',
    destructive: false,
  });
