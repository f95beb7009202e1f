import { newMaterialLine } from '#/model/materialLine';
import { newMaterialRequest } from '#/model/materialRequest';
import type { PurchaseInvoiceRecord } from '#/model/purchaseInvoice';

type Invoice = Pick<PurchaseInvoiceRecord, 'id' | 'faturaNo' | 'tedarikciAd' | 'giren' | 'kalemler'>;

/** The depot has to take in the goods of an invoice that come with no order. */
export const invoiceAcceptance = ({ id, faturaNo, tedarikciAd, giren, kalemler }: Invoice, now: Date) => {
  // What is billed below zero goes back.
  const goods = kalemler.filter(({ miktar }) => miktar >= 0);
  return newMaterialRequest(
    {
      tur: 'kabul',
      ad: `Mal kabul · ${tedarikciAd.trim()}`,
      adet: goods.length,
      durum: 'bekliyor',
      kalemler: goods.map(newMaterialLine),
      faturaId: id,
      faturaNo: faturaNo.trim(),
      tedarikciAd: tedarikciAd.trim(),
      gonderenAd: giren,
    },
    now,
  );
};
