import { notACost } from '#/model/cashMovement';
import { hasStaffAccounts, isSalesRepresentative, type UserRecord } from '#/model/user';

/** Money that is typed into the desk changes no account and no stock: where it should, it is written elsewhere. */
export function categoryNote(category: string, business: UserRecord): string {
  switch (category) {
    case 'Personel':
      return hasStaffAccounts(business)
        ? 'Avans ve maaş "Personel"den yazılır; buradan yazılan, çalışanın carisinden düşmez.'
        : '';
    case 'Malzeme alımı':
      return 'Toptancıya borç ödemesi "Toptancılar"dan yazılır; buradan yazılan, borçtan düşmez.';
    case 'Diğer gelir':
      return 'Müşterinin borç ödemesi "Ödeme al"la yazılır; buradan yazılan, borcundan düşmez.';
    case 'Ürün satışı':
      if (isSalesRepresentative(business)) return '';
      return `Stoktan düşmez; stoktaki ürün müşterinin kartında ${business.isletme ? '"Satış yap"la satılır' : '"İş ekle"ye yazılır'}.`;
    // Everybody is used to "Diğer".
    case 'Diğer':
    case notACost:
      return notACostText(business);
    default:
      return '';
  }
}

function notACostText({ isletme, fiyatKdv }: UserRecord): string {
  const own = isletme ? 'Patronun aldığı para' : 'Kendine aldığın para';
  // Where prices hold VAT, paying it is a cost of theirs.
  const all =
    fiyatKdv === 'haric' ? `${own}, geri verilen borç ve ödenen KDV` : `${own} ve geri verilen borç`;
  return `${all} "${notACost}"e yazılır.`;
}
