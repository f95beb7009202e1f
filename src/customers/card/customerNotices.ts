import { formatDateLong } from '#/kit/text/dates';
import { type CustomerRecord, isProspect } from '#/model/customer';
import type { UserRecord } from '#/model/user';

/** What is unusual about this customer, a sentence each. */
export function customerNotices(customer: CustomerRecord, business: UserRecord): string[] {
  const { ad, arsiv, arsivTarihi } = customer;
  const since = arsivTarihi ? ` (${formatDateLong(arsivTarihi)})` : '';
  return [
    ad.trim() ? '' : 'Bu kayıtta ad yok. Düzenle ile ekleyebilirsin.',
    isProspect(customer, business)
      ? 'Aday müşteri: şirketin müşteri listesinde görünmez. Teklif kabul edilince ("Oldu") şirket müşterisi olur.'
      : '',
    arsiv ? `Arşivde${since}: listelerde görünmez, aramada bulunur. Kayıtları yerinde.` : '',
  ].filter(Boolean);
}
