import type { Writing } from '#/data/repository';
import { cashCustody } from '#/model/cashCustody';
import { collectionToMap, isCashMethod } from '#/model/collection';
import { type CustomerPayment, paidFields } from '#/model/customerPayment';
import { newMaterialLine } from '#/model/materialLine';
import { materialRequestToMap, newMaterialRequest } from '#/model/materialRequest';
import { isRetailSale, type QuoteRecord } from '#/model/quote';
import { plus, serverTime, type Write } from '#/model/writes';

/** The money itself. Cash that an employee takes stays in his hands until he brings it to the office. */
function collectionWrites(quote: QuoteRecord, payment: CustomerPayment, { repository, newId, now }: Writing) {
  const { amount, method } = payment;
  const id = newId();
  const holder = (isCashMethod(method) && repository.cashHolderUid) || '';
  const taken = {
    isId: '',
    teklifId: quote.id,
    zimmetUid: holder,
    musteriId: quote.musteriId,
    musteriAd: quote.musteriAd,
    ...paidFields(payment, now),
  };
  const writes: Write[] = [
    { path: repository.path('tahsilatlar', id), set: collectionToMap(taken, repository.actorName) },
  ];
  if (holder) {
    const held = {
      kisiUid: holder,
      kisiAd: repository.actorName,
      tutar: amount,
      tahsilatId: id,
      musteriAd: quote.musteriAd,
      tarih: now,
      iptal: false,
    };
    writes.push({ path: repository.path('nakitZimmet', id), set: cashCustody.whole(held) });
  }
  return writes;
}

/** Money for a sale that stands. */
export function quotePaymentWrites(quote: QuoteRecord, payment: CustomerPayment, writing: Writing): Write[] {
  if (payment.amount <= 0) return [];
  const path = writing.repository.path('teklifler', quote.id);
  return [{ path, update: { odenen: plus(payment.amount) } }, ...collectionWrites(quote, payment, writing)];
}

/** The customer has bought. What he pays at once goes by itself: see `recordQuoteOutcome`. */
export const saleWrites = (quote: QuoteRecord, writing: Writing): Write[] => [
  {
    path: writing.repository.path('teklifler', quote.id),
    update: { durum: 'kabul', sonucTarihi: serverTime },
  },
  ...(isRetailSale(quote)
    ? [
        {
          path: writing.repository.path('malzemeTalepleri', writing.newId()),
          set: handOverRequest(quote, writing),
        },
      ]
    : []),
];

/** Goods of a counter sale wait in the depot for the customer. */
function handOverRequest(quote: QuoteRecord, { repository, now }: Writing) {
  const kalemler = quote.malzemeler.map(newMaterialLine);
  const request = newMaterialRequest(
    {
      tur: 'satis',
      ad: `Müşteriye teslim · ${quote.musteriAd}`,
      adet: kalemler.length,
      musteriAd: quote.musteriAd,
      tarih: now,
      kalemler,
      teklifId: quote.id,
      gonderenAd: repository.actorName,
    },
    now,
  );
  return materialRequestToMap(request);
}
