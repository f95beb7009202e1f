import type { PaymentMethod } from '#/model/collection';
import type { SupplierRecord } from '#/model/supplier';

/** What a customer paid, and how. */
export interface CustomerPayment {
  /** Whole lira; 0 when he pays later. */
  amount: number;
  method: PaymentMethod;
  /** On whose terminal the card was charged, with "Toptancı POS". */
  wholesaler?: Pick<SupplierRecord, 'id' | 'ad'> | undefined;
}

/** What every collection says of it, whatever it was paid for. */
export const paidFields = ({ amount, method, wholesaler }: CustomerPayment, now: Date) => ({
  tutar: amount,
  yontem: method,
  tarih: now,
  tedarikciId: wholesaler?.id ?? '',
  tedarikciAd: wholesaler?.ad ?? '',
  iptal: null,
});
