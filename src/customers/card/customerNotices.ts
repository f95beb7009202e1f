import { formatDateLong } from '#/kit/text/dates';
import type { CustomerRecord } from '#/model/customer';

/** What is unusual about this customer, a sentence each. */
export function customerNotices(customer: CustomerRecord, isBusinessAccount: boolean): string[] {
  const { ad, aday, arsiv, arsivTarihi } = customer;
  const since = arsivTarihi ? ` (${formatDateLong(arsivTarihi)})` : '';
  return [
    ad.trim() ? '' : 'Bu kayıtta ad yok. Düzenle ile ekleyebilirsin.',
    isBusinessAccount && aday
      ? 'Aday müşteri: şirketin müşteri listesinde görünmez. Teklif kabul edilince ("Oldu") şirket müşterisi olur.'
      : '',
    arsiv ? `Arşivde${since}: listelerde görünmez, aramada bulunur. Kayıtları yerinde.` : '',
  ].filter(Boolean);
}
