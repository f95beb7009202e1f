import { formatLira } from '#/kit/text/money';
import { cashCustody, cashHandover } from '#/model/cashCustody';
import { cashDeskOpeningToMap, cashMovementToMap, type NewCashMovement } from '#/model/cashMovement';
import { collection, collectionToMap, type PaymentMethod } from '#/model/collection';
import { supplierMovement } from '#/model/supplierMovement';
import type { Customer } from '#cloud/local/demo/story/customers';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { wholesalers } from '#cloud/local/demo/story/goods';
import { nameOf, type Uid } from '#cloud/local/demo/story/people';

/** What a customer pays for: its `odenen` grows with the payment. */
export interface Paid {
  id: string;
  kind: 'isler' | 'teklifler';
  customer: Customer;
  total: number;
  odenen: number;
}

/** Cash that these take isn't in the desk before they have handed it over. */
const keepsCash = (taker: Uid) => taker !== 'patron' && taker !== 'muhasebe';

/** A card is charged where the firm owes most: it pays that off. */
function terminalOf({ debts }: Firm) {
  const tedarikciId = (debts.get('isi') ?? 0) > (debts.get('iklim') ?? 0) ? 'isi' : 'iklim';
  return { tedarikciId, tedarikciAd: wholesalers[tedarikciId].ad };
}

export function collect(
  firm: Firm,
  owed: Paid,
  {
    amount = owed.total - owed.odenen,
    method,
    taker,
  }: { amount?: number; method: PaymentMethod; taker: Uid },
): string {
  const { customer, kind } = owed;
  if (amount < 1) return '';
  const id = firm.newId();
  const ofSale = kind === 'teklifler';
  const zimmetUid = ofSale && method === 'Nakit' && keepsCash(taker) ? taker : '';
  const pos = method === 'Toptancı POS' && terminalOf(firm);
  const payment = {
    ...collection.read(id, {}, firm.now),
    isId: ofSale ? '' : owed.id,
    teklifId: ofSale ? owed.id : '',
    zimmetUid,
    musteriId: customer.id,
    musteriAd: customer.ad,
    tutar: amount,
    yontem: method,
    ...pos,
  };
  firm.write(`tahsilatlar/${id}`, collectionToMap(payment, nameOf(taker)));
  if (zimmetUid) firm.heldCash.set(taker, (firm.heldCash.get(taker) ?? 0) + amount);
  else if (!pos) firm.cash += amount;
  owed.odenen += amount;
  firm.change(`${kind}/${owed.id}`, {
    odenen: owed.odenen,
    ...(!ofSale && {
      kalan: Math.max(owed.total - owed.odenen, 0),
      ...(owed.odenen >= owed.total && { odemeGunu: null }),
    }),
  });
  if (zimmetUid) {
    const held = { kisiUid: taker, kisiAd: nameOf(taker), tutar: amount, tahsilatId: id, iptal: false };
    firm.write(`nakitZimmet/${id}`, cashCustody.whole({ ...held, musteriAd: customer.ad, tarih: firm.now }));
  }
  if (pos) {
    firm.debts.set(pos.tedarikciId, (firm.debts.get(pos.tedarikciId) ?? 0) - amount);
    const movement = { ...supplierMovement.read('', {}, firm.now), tur: 'pos' as const, tutar: amount };
    firm.write(
      `tedarikciHareketleri/pos_${id}`,
      supplierMovement.whole({
        ...movement,
        tedarikciId: pos.tedarikciId,
        aciklama: `Müşteri kartı · ${customer.ad}`,
      }),
    );
  }
  firm.note({
    olay: 'odeme.alindi',
    yazi: `${formatLira(amount)} ödeme alındı · ${method}`,
    by: taker,
    customer,
  });
  return id;
}

/** How people pay: small amounts in cash, devices by card or transfer. */
export const usualMethod = (firm: Firm, amount: number): PaymentMethod =>
  firm.chance.oneOf(
    amount < 10_000
      ? { Nakit: 5, Havale: 3, Kart: 4 }
      : { Nakit: 1, Havale: 6, Kart: 2, 'Kart taksit': 3, 'Toptancı POS': 0.6 },
  );

/** An entry of the cash desk; gives its id. */
export function enterCash(firm: Firm, entry: Partial<NewCashMovement> & { tutar: number }): string {
  const id = firm.newId();
  const empty = { gider: true, kategori: 'Diğer', aciklama: '', tarih: firm.now, kaynak: '', kaynakId: '' };
  const movement = { ...empty, ...entry };
  firm.write(`kasa/${id}`, cashMovementToMap(movement));
  firm.cash += movement.gider ? -movement.tutar : movement.tutar;
  return id;
}

/** "I gave the office so much." */
export function askHandover(firm: Firm, person: Uid, tutar: number): string {
  const id = firm.newId();
  const asked = { ...cashHandover.read(id, {}, firm.now), kisiUid: person, kisiAd: nameOf(person), tutar };
  const { alinanTutar, alanAd, ...stored } = cashHandover.whole(asked);
  firm.write(`nakitTeslimleri/${id}`, stored);
  return id;
}

/** On Friday evening everybody brings the cash that he has taken. */
export function handOverCash(firm: Firm, person: Uid): void {
  const held = firm.heldCash.get(person) ?? 0;
  if (held < 1) return;
  const id = askHandover(firm, person, held);
  firm.diary.at(firm.after(20), () => {
    firm.heldCash.set(person, (firm.heldCash.get(person) ?? 0) - held);
    const answer = { durum: 'onaylandi', alinanTutar: held, alanAd: nameOf('muhasebe') };
    firm.change(`nakitTeslimleri/${id}`, { ...answer, onayTarihi: firm.now });
    enterCash(firm, {
      gider: false,
      tutar: held,
      kategori: 'Nakit teslimi',
      aciklama: `Nakit teslimi · ${nameOf(person)}`,
      kaynak: 'nakitTeslimi',
      kaynakId: id,
    });
  });
}

/** With which the story begins. */
export const openingCash = 640_000;

/** On the first of the month the desk is counted; now and then a note is missing. */
export function countDesk(firm: Firm): void {
  const expected = firm.cash;
  const difference = firm.chance.happens(0.3) ? firm.chance.one([-200, -50, 100]) : 0;
  if (difference !== 0) {
    const counted = expected + difference;
    enterCash(firm, {
      gider: difference < 0,
      tutar: Math.abs(difference),
      kategori: 'Kasa sayım farkı',
      aciklama: `Sayım: hesapta ${formatLira(expected)}, sayılan ${formatLira(counted)}`,
      tarih: new Date(firm.now.getTime() - 1000),
      kaynak: 'sayim',
    });
  }
  firm.write(
    'kasaTanimlari/acilis',
    cashDeskOpeningToMap({ tutar: firm.cash, tarih: firm.now, beklenen: expected }),
  );
}
