import { addDays } from '#/kit/text/calendar';
import { formatLira } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { wholesalerPaymentCategory } from '#/model/cashMovement';
import { goodsReceiptFields } from '#/model/materialRequestSteps';
import { type PurchaseLine, type PurchaseRecord, purchase } from '#/model/purchase';
import { invoiceLineTotal, purchaseInvoice, type StockLineRecord } from '#/model/purchaseInvoice';
import { supplierMovement } from '#/model/supplierMovement';
import { usualVatOn, usualVatRate } from '#/model/vat';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { type Good, goods, wholesalers } from '#cloud/local/demo/story/goods';
import { actor, changeRequest, materialOf, sendRequest } from '#cloud/local/demo/story/materials';
import { enterCash } from '#cloud/local/demo/story/money';
import { nameOf } from '#cloud/local/demo/story/people';

type Wholesaler = keyof typeof wholesalers;

interface Wanted {
  good: Good;
  miktar: number;
}

export interface Order extends PurchaseRecord {
  tedarikciId: Wholesaler;
}

const changeOrder = (firm: Firm, order: Order, fields: Partial<PurchaseRecord>) => {
  Object.assign(order, fields);
  firm.change(`satinAlmalar/${order.id}`, fields);
};

/** Up to three times the minimum, on top of what is promised to jobs. */
function missing(firm: Firm, { id, kritik }: Good): number {
  const coming = firm.warehouse.free(id) + (firm.warehouse.ordered.get(id) ?? 0);
  return coming > kritik ? 0 : Math.ceil(kritik * 3 - coming);
}

const lowAt = (firm: Firm, wholesaler: Wholesaler) =>
  goods
    .filter((good) => good.tedarikci === wholesaler)
    .map((good) => ({ good, miktar: missing(firm, good) }))
    .filter(({ miktar }) => miktar > 0);

/** One order a wholesaler. */
export function orderWhatIsLow(firm: Firm): void {
  for (const wholesaler of ['iklim', 'isi', 'parca'] as const) {
    const low = lowAt(firm, wholesaler);
    if (low.length === 0) continue;
    const order = requestPurchase(firm, wholesaler, low);
    const placed = () => {
      placeOrder(firm, order);
      firm.diary.at(firm.workday(2, 11), () => receive(firm, order));
    };
    if (order.durum === 'onaylandi') firm.diary.at(firm.after(40), placed);
    else {
      firm.diary.at(firm.after(30), () => {
        changeOrder(firm, order, { durum: 'onaylandi', onaylayanAd: nameOf('mudur') });
        firm.diary.at(firm.after(30), placed);
      });
    }
  }
}

/** Above it somebody has to approve. */
export const purchaseLimit = 25_000;

/** Prices lie in a document of their own. */
export function requestPurchase(firm: Firm, wholesaler: Wholesaler, wanted: readonly Wanted[]): Order {
  const priced = wanted.map(({ good, miktar }) => ({ good, miktar, price: firm.priced(good.alis) }));
  const tutar = priced.reduce((total, { miktar, price }) => total + roundAwayFromZero(miktar * price), 0);
  const kalemler = priced.map(({ good: { id, ad, birim }, miktar }): PurchaseLine => {
    firm.warehouse.ordered.set(id, (firm.warehouse.ordered.get(id) ?? 0) + miktar);
    const line = { stokId: id, ad, birim, kod: id.toUpperCase(), tedarikciKodu: '', miktar };
    return { ...line, birimFiyat: 0, gelen: 0, hasarli: 0 };
  });
  const { ad, tel } = wholesalers[wholesaler];
  const order: Order = {
    ...purchase.read(firm.newId(), {}, firm.now),
    durum: tutar > purchaseLimit ? 'onayda' : 'onaylandi',
    onayGerekmedi: tutar <= purchaseLimit,
    esik: purchaseLimit,
    kalemler,
    neden: 'Azalan stok',
    isteyenUid: 'depo',
    isteyenAd: nameOf('depo'),
    tedarikciId: wholesaler,
    tedarikciAd: ad,
    tedarikciTel: tel,
  };
  firm.write(`satinAlmalar/${order.id}`, purchase.whole(order));
  firm.write(`satinAlmaFiyatlari/${order.id}`, {
    kalemler: priced.map(({ good, price }) => ({ stokId: good.id, birimFiyat: price })),
    tutar,
    guncelleme: firm.now,
  });
  return order;
}

export function placeOrder(firm: Firm, order: Order): void {
  changeOrder(firm, order, {
    durum: 'siparis',
    siparisNo: `SP-${String(firm.nextNumber('siparis')).padStart(4, '0')}`,
    siparisTarihi: firm.now,
    siparisVerenAd: nameOf('muhasebe'),
    beklenenTarih: firm.workday(2, 9),
  });
}

const priceIn = (firm: Firm, order: Order, index: number) => {
  const { kalemler } = firm.books.get(`satinAlmaFiyatlari/${order.id}`) as {
    kalemler: { birimFiyat: number }[];
  };
  return kalemler[index]!.birimFiyat;
};

/** Now and then a piece is missing and comes two days later. */
export function receive(firm: Firm, order: Order, complete = !firm.chance.happens(0.08)): void {
  const short = complete
    ? -1
    : order.kalemler.findIndex((line) => line.birim === 'adet' && line.miktar - line.gelen >= 8);
  const arrived = order.kalemler.map((line, index) => line.miktar - line.gelen - (index === short ? 2 : 0));
  order.kalemler.forEach((line, index) => {
    const quantity = arrived[index]!;
    if (quantity <= 0) return;
    const { warehouse } = firm;
    warehouse.ordered.set(line.stokId, warehouse.ordered.get(line.stokId)! - quantity);
    const booking = {
      card: line.stokId,
      quantity,
      kind: 'alim',
      by: 'depo',
      source: order.siparisNo,
    } as const;
    warehouse.book({ ...booking, price: priceIn(firm, order, index) });
  });
  changeOrder(firm, order, {
    kalemler: order.kalemler.map((line, index) => ({ ...line, gelen: line.gelen + arrived[index]! })),
    durum: short < 0 ? 'tamam' : 'kismen',
    kabuller: [
      ...order.kabuller,
      {
        tarih: firm.now,
        alanAd: nameOf('depo'),
        satirlar: order.kalemler.map(({ ad }, index) => ({ ad, gelen: arrived[index]!, hasarli: 0 })),
        not: '',
      },
    ],
  });
  if (short >= 0) firm.diary.at(firm.workday(2, 11), () => receive(firm, order, true));
  else firm.diary.at(firm.workday(1, 14), () => invoiceOrder(firm, order));
}

function invoiceOrder(firm: Firm, order: Order): void {
  const kalemler = order.kalemler.map((line, index) =>
    invoiceLine(line.stokId, line.gelen, priceIn(firm, order, index)),
  );
  const { id, faturaNo } = enterInvoice(firm, order.tedarikciId, kalemler, {
    durum: 'alindi',
    alanAd: nameOf('depo'),
    alinmaTarihi: firm.now,
  });
  firm.change(`alisFaturalari/${id}`, { siparisId: order.id, talepId: '' });
  changeOrder(firm, order, { faturaNo, faturaId: id });
}

const invoiceLine = (stokId: string, miktar: number, birimFiyat: number): StockLineRecord => {
  const { ad, birim } = materialOf(stokId, miktar);
  const codes = { kod: '', aliciKodu: '', barkod: '' };
  return {
    ad,
    stokId,
    miktar,
    birim,
    birimFiyat,
    kdvOrani: usualVatRate,
    tutar: null,
    maliyetDuzelt: false,
    ...codes,
  };
};

function enterInvoice(
  firm: Firm,
  tedarikciId: Wholesaler,
  kalemler: StockLineRecord[],
  state: Partial<Parameters<typeof purchaseInvoice.whole>[0]> = {},
): { id: string; faturaNo: string } {
  const { ad, vade } = wholesalers[tedarikciId];
  const id = firm.newId();
  const net = kalemler.reduce((total, line) => total + invoiceLineTotal(line), 0);
  const kdvToplam = usualVatOn(net);
  const genelToplam = net + kdvToplam;
  const faturaNo = `${ad.slice(0, 3).toUpperCase()}${firm.now.getUTCFullYear()}${firm.chance.whole(100_000, 999_999)}`;
  const invoice = {
    ...purchaseInvoice.read(id, {}, firm.now),
    ...{ tedarikciId, tedarikciAd: ad, faturaNo, kalemler, kdvToplam, genelToplam },
    giren: nameOf('muhasebe'),
    olusturma: firm.now,
    ...state,
  };
  firm.write(`alisFaturalari/${id}`, purchaseInvoice.whole(invoice));

  firm.debts.set(tedarikciId, (firm.debts.get(tedarikciId) ?? 0) + genelToplam);
  const due = addDays(firm.now, vade);
  moveAccount(firm, tedarikciId, {
    tur: 'alis',
    tutar: genelToplam,
    aciklama: `Fatura ${faturaNo}`,
    vade: due,
    faturaId: id,
  });
  firm.diary.at(due, () => firm.diary.at(firm.workday(0, 15, 30), () => pay(firm, tedarikciId, genelToplam)));
  return { id, faturaNo };
}

type Movement = Partial<Parameters<typeof supplierMovement.whole>[0]>;
const moveAccount = (firm: Firm, tedarikciId: Wholesaler, movement: Movement) =>
  firm.write(
    `tedarikciHareketleri/${firm.newId()}`,
    supplierMovement.whole({ ...supplierMovement.read('', {}, firm.now), tedarikciId, ...movement }),
  );

/** Customers' cards on the wholesaler's terminal have paid a part already. */
function pay(firm: Firm, tedarikciId: Wholesaler, due: number): void {
  const tutar = Math.min(due, firm.debts.get(tedarikciId) ?? 0);
  if (tutar < 1) return;
  const { ad } = wholesalers[tedarikciId];
  firm.debts.set(tedarikciId, firm.debts.get(tedarikciId)! - tutar);
  const kasaId = enterCash(firm, { tutar, kategori: wholesalerPaymentCategory, aciklama: ad });
  moveAccount(firm, tedarikciId, { tur: 'odeme', tutar, aciklama: 'Havale', kasaId });
  firm.note({ olay: 'toptanci.odeme', yazi: `${ad}: ${formatLira(tutar)} ödendi`, by: 'muhasebe' });
}

/** Bought without an order at the shop around the corner: the depot has to take it in. */
export function buyOverCounter(firm: Firm): void {
  const wanted = lowAt(firm, 'elektrik');
  if (wanted.length === 0) return;
  const takeIn = bringInvoice(firm, wanted);
  firm.diary.at(firm.workday(1, 9), takeIn);
}

/** Gives what the depot does with the goods. */
export function bringInvoice(firm: Firm, wanted: readonly Wanted[]): () => void {
  const kalemler = wanted.map(({ good, miktar }) => invoiceLine(good.id, miktar, firm.priced(good.alis)));
  const { id, faturaNo } = enterInvoice(firm, 'elektrik', kalemler);
  const lines = wanted.map(({ good, miktar }) => materialOf(good.id, miktar));
  const tedarikciAd = wholesalers.elektrik.ad;
  const request = sendRequest(firm, {
    tur: 'kabul',
    ad: `Mal kabul · ${tedarikciAd}`,
    kalemler: lines,
    faturaId: id,
    faturaNo,
    tedarikciAd,
    gonderenAd: nameOf('muhasebe'),
  });
  firm.change(`alisFaturalari/${id}`, { talepId: request.id });
  return () => {
    changeRequest(firm, request, goodsReceiptFields(lines, '', actor('depo'), firm.now));
    for (const [index, { stokId, miktar }] of lines.entries()) {
      const price = kalemler[index]!.birimFiyat;
      firm.warehouse.book({
        card: stokId!,
        quantity: miktar,
        kind: 'alim',
        by: 'depo',
        source: faturaNo,
        price,
      });
    }
    const taken = { durum: 'alindi', alanAd: nameOf('depo'), alinmaTarihi: firm.now };
    firm.change(`alisFaturalari/${id}`, taken);
  };
}
