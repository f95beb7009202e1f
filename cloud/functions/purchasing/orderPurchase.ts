import type { PurchaseRecord } from '#/model/purchase';
import { stockCard } from '#/model/stockCard';
import { supplier } from '#/model/supplier';
import { serverTime, type Write } from '#/model/writes';
import type { Answer } from '#cloud/functions/callable';
import { nextNumber } from '#cloud/functions/numbers/nextNumber';
import { withPrices } from '#cloud/functions/purchasing/billedOrder';
import { type PurchaseCall, readPurchase, refuseUnlessIn } from '#cloud/functions/purchasing/readPurchase';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';
import { readLastPrice } from '#cloud/functions/stock/lastPrice';

/** The request becomes an order with a number, at the wholesaler who was chosen in the end. */
export async function orderPurchase(call: PurchaseCall, read: Reader): Promise<Answer> {
  const { args, caller } = call;
  const { path, order, by, rights } = await readPurchase(call, read);
  if (!rights.seesAccounts) throw refusals.noRight();
  const isRepeated = order.durum === 'siparis' && order.tedarikciId === args.tedarikciId;
  if (isRepeated) return { answer: { siparisNo: order.siparisNo } };
  refuseUnlessIn(order, 'onaylandi');
  const seller = args.tedarikciId
    ? await read.record(supplier, `${caller.root}/tedarikciler/${args.tedarikciId}`)
    : undefined;
  if (!seller) throw new Refusal('not-found', 'Toptancı bulunamadı.');

  const { number, book } = await nextNumber('siparis', caller.root, read);
  const siparisNo = `SP-${String(number).padStart(4, '0')}`;
  const update = {
    durum: 'siparis',
    tedarikciId: seller.id,
    tedarikciAd: seller.ad,
    tedarikciTel: seller.tel,
    siparisNo,
    // To the second: the log knows by it where a new price comes from.
    siparisTarihi: serverTime,
    siparisVerenAd: by,
    beklenenTarih: args.beklenenTarih === undefined ? null : new Date(args.beklenenTarih),
  };
  const prices = await dearerPrices(await withPrices(order, caller.root, read), caller.root, read);
  return { writes: [book, { path, update }, ...prices], answer: { siparisNo } };
}

/**
 * From now on the next piece costs what is ordered here, also where it is offered before its invoice comes. A lower
 * price waits for that invoice: it may be older than the card's.
 */
async function dearerPrices({ kalemler }: PurchaseRecord, root: string, read: Reader): Promise<Write[]> {
  const writes: Write[] = [];
  for (const { stokId, birim, birimFiyat } of kalemler) {
    const card = await read.record(stockCard, `${root}/stok/${stokId}`);
    // Asked for by the box, and counted by the piece since.
    if (card?.birim !== birim || birimFiyat <= (await readLastPrice(card, root, read))) continue;
    writes.push({ path: `${root}/stokMaliyetleri/${stokId}`, merge: { alisFiyati: birimFiyat } });
  }
  return writes;
}
