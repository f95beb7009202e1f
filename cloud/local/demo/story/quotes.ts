import { addDays, startOfDay } from '#/kit/text/calendar';
import { formatLira } from '#/kit/text/money';
import { customerLink } from '#/model/customerLink';
import { labourLinesTotal } from '#/model/labourLine';
import type { LineItem } from '#/model/lineItem';
import {
  type QuoteRecord,
  quote,
  quoteGrossTotal,
  quoteNetTotal,
  quoteNumberLabel,
  quoteToMap,
} from '#/model/quote';
import type { Fields } from '#/model/writes';
import { costDocument } from '#cloud/local/demo/story/costs';
import {
  type Customer,
  leaveToSeller,
  saveCustomer,
  type Trade,
  touchCustomer,
} from '#cloud/local/demo/story/customers';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { good } from '#cloud/local/demo/story/goods';
import { labourOf } from '#cloud/local/demo/story/labour';
import { nameOf, type Uid } from '#cloud/local/demo/story/people';
import { scribble } from '#cloud/local/demo/story/scribble';

export interface Offer extends QuoteRecord {
  customer: Customer;
  trade: Trade;
  /** How many devices it is about. */
  count: number;
}

export const changeOffer = (firm: Firm, offer: Offer, fields: Partial<QuoteRecord>, more: Fields = {}) => {
  Object.assign(offer, fields);
  firm.change(`teklifler/${offer.id}`, { ...fields, ...more });
};

export const lineOf = (firm: Firm, card: string, miktar: number): LineItem => {
  const { ad, birim, satis } = good(card);
  return { stokId: card, ad, miktar, birim, birimFiyat: firm.priced(satis), birimMaliyet: 0 };
};

const airConditioners = { klima12: 6, arcelik12: 5, klima9: 2, klima18: 4, mitsubishi18: 2 };
const boilers = { lunatec24: 5, ecotec24: 3, ademix28: 2 };

function materialsFor(firm: Firm, trade: Trade, count: number): LineItem[] {
  const line = (card: string, each: number) => lineOf(firm, card, each * count);
  if (trade === 'kombi') return [line(firm.chance.oneOf(boilers), 1), line('baca', 1), line('vana', 3)];
  const isHall = count === 1 && firm.chance.happens(0.05);
  const pipe = firm.chance.whole(3, 6);
  return [
    line(isHall ? 'kaset36' : firm.chance.oneOf(airConditioners), 1),
    line('boru14', pipe),
    line('boru38', pipe),
    line('kablo', pipe),
    line('konsol', 1),
  ];
}

const numberOf = quoteNumberLabel;

/** A quote with its number. Whoever writes it lets it go out once it is approved. */
export function newOffer(
  firm: Firm,
  customer: Customer,
  seller: Uid,
  content: Partial<Offer> & Pick<Offer, 'trade' | 'count'>,
): Offer {
  if (seller === 'satis') leaveToSeller(firm, customer);
  const offer: Offer = {
    ...quote.read(firm.newId(), {}, firm.now),
    onay: 'bekliyor',
    hazirlayanUid: seller,
    no: firm.nextNumber('teklif'),
    musteriId: customer.id,
    musteriAd: customer.ad,
    gecerlilikGun: 15,
    fiyatKdv: 'dahil',
    yapan: nameOf(seller),
    customer,
    ...content,
  };
  saveOffer(firm, offer);
  const price = formatLira(quoteNetTotal(offer));
  firm.note({ olay: 'teklif.yeni', yazi: `${numberOf(offer)} hazırlandı · ${price}`, by: seller, customer });
  return offer;
}

interface DeviceOffer {
  trade: Trade;
  count: number;
  seller: Uid;
  meetingId?: string;
  /** Instead of what the seller would usually give. */
  indirim?: number;
}

/** Devices with all that belongs to their mounting. */
export function offerDevices(
  firm: Firm,
  customer: Customer,
  { trade, count, seller, meetingId, indirim }: DeviceOffer,
): Offer {
  const labour = [labourOf(firm, trade === 'kombi' ? 'kombiMontaj' : 'klimaMontaj', count)];
  const malzemeler = materialsFor(firm, trade, count);
  const iscilik = labourLinesTotal(labour);
  const percent = Number(firm.chance.oneOf({ '0': 6, '3': 2, '5': 2, '12': 0.5 }));
  const gross = quoteGrossTotal({ iscilik, malzemeler });
  const what = trade === 'kombi' ? 'kombi' : 'klima';
  const offer = newOffer(firm, customer, seller, {
    aciklama: count > 1 ? `${count} ${what} ve montajı` : `Yeni ${what} ve montajı`,
    malzemeler,
    iscilik,
    iscilikKalemleri: labour,
    indirim: indirim ?? Math.round((gross * percent) / 10_000) * 100,
    kararTarihi: startOfDay(addDays(firm.now, firm.chance.one([3, 7, 10]))),
    gorusmeId: meetingId ?? null,
    trade,
    count,
  });
  if (meetingId) firm.change(`randevular/${meetingId}`, { verilenTeklifId: offer.id });
  return offer;
}

export function saveOffer(firm: Firm, offer: Offer): void {
  firm.write(`teklifler/${offer.id}`, quoteToMap(offer));
  firm.write(`teklifMaliyetleri/${offer.id}`, costDocument(firm, offer.malzemeler));
  touchCustomer(firm, offer.customer);
}

/** The manager approves small discounts of others, the owner the rest. */
export function decide(firm: Firm, offer: Offer, onay: 'onaylandi' | 'reddedildi', onayNotu = ''): void {
  const allowed = quoteGrossTotal(offer) * 10 >= offer.indirim * 100;
  const by: Uid = allowed && offer.hazirlayanUid !== 'mudur' ? 'mudur' : 'patron';
  const decision = { onay, onayNotu, onaylayan: nameOf(by), onaylayanUid: by, onayTarihi: firm.now };
  changeOffer(firm, offer, decision);
  const outcome = onay === 'onaylandi' ? 'onaylandı' : 'geri gönderildi';
  firm.note({
    olay: 'teklif.karar',
    yazi: `${numberOf(offer)} ${outcome}`,
    by,
    customer: offer.customer,
  });
}

/** The customer gets a link, and most open it. */
export function send(firm: Firm, offer: Offer): void {
  changeOffer(firm, offer, { durum: 'gonderildi' });
  const openings = firm.chance.whole(0, 4);
  const link = {
    ...customerLink.read(offer.id, {}, firm.now),
    anahtar: `${firm.newId()}${firm.newId()}`.slice(0, 24),
    acilisSayisi: openings,
    ...(openings > 0 && { ilkAcilis: firm.after(30), sonAcilis: firm.after(30 * openings) }),
  };
  firm.write(`musteriLinkleri/${offer.id}`, customerLink.whole(link));
}

/** "Kabul ediyorum", signed on the phone; the office still has to make a sale of it. */
export function approveByLink(firm: Firm, offer: Offer): void {
  const answer = { cevap: 'kabul', cevapTarihi: firm.now, ilkAcilis: firm.now, sonAcilis: firm.now };
  firm.change(`musteriLinkleri/${offer.id}`, { ...answer, acilisSayisi: 2 });
  const approval = { imza: scribble, ad: offer.musteriAd, tarih: firm.now };
  offer.musteriOnay = approval;
  firm.change(`teklifler/${offer.id}`, { musteriOnay: { ...approval, kaynak: 'link' } });
}

export function lose(firm: Firm, offer: Offer): void {
  changeOffer(firm, offer, { durum: 'ret', sonucTarihi: firm.now });
  firm.note({ olay: 'teklif.ret', yazi: `${numberOf(offer)} olmadı`, by: 'satis', customer: offer.customer });
}

/** The customer wants something else: the old version stays for the record. */
export function revise(firm: Firm, old: Offer): Offer {
  const offer: Offer = {
    ...old,
    id: firm.newId(),
    tarih: firm.now,
    durum: 'taslak',
    onay: 'bekliyor',
    onaylayan: '',
    onaylayanUid: '',
    onayTarihi: null,
    musteriOnay: null,
    indirim: old.indirim + Math.round((quoteGrossTotal(old) * 0.03) / 100) * 100,
    kararTarihi: startOfDay(addDays(firm.now, 3)),
    revizyon: old.revizyon + 1,
    oncekiId: old.id,
  };
  saveOffer(firm, offer);
  changeOffer(firm, old, { durum: 'revize', sonrakiId: offer.id });
  return offer;
}

export function win(firm: Firm, offer: Offer): void {
  changeOffer(firm, offer, { durum: 'kabul', sonucTarihi: firm.now });
  const { customer } = offer;
  if (customer.aday) {
    customer.aday = false;
    saveCustomer(firm, customer);
  }
  const price = formatLira(quoteNetTotal(offer));
  firm.note({
    olay: 'teklif.kabul',
    yazi: `${numberOf(offer)} satış oldu · ${price}`,
    by: 'satis',
    customer,
  });
}
