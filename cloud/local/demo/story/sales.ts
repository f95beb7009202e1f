import { addDays } from '#/kit/text/calendar';
import { quoteNetTotal } from '#/model/quote';
import { checklists } from '#cloud/local/demo/story/checklists';
import { type Customer, leaveToSeller, newDevice, type Trade } from '#cloud/local/demo/story/customers';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { good } from '#cloud/local/demo/story/goods';
import { writeEarning } from '#cloud/local/demo/story/labour';
import { deliverSale, materialOf } from '#cloud/local/demo/story/materials';
import { collect, enterCash, type Paid, usualMethod } from '#cloud/local/demo/story/money';
import { nameOf, type Uid } from '#cloud/local/demo/story/people';
import {
  approveByLink,
  changeOffer,
  decide,
  lineOf,
  lose,
  newOffer,
  type Offer,
  offerDevices,
  revise,
  saveOffer,
  send,
  win,
} from '#cloud/local/demo/story/quotes';
import { scribble } from '#cloud/local/demo/story/scribble';
import { carryOut, changeVisit, giveVisit, type Visit } from '#cloud/local/demo/story/visits';

/** Somebody wants devices: a survey or a meeting first, then a quote, and with luck a job. */
export function sellDevices(firm: Firm, customer: Customer, trade: Trade): void {
  const { chance } = firm;
  const seller: Uid = chance.oneOf({ satis: 6, muhendis: 2, mudur: 2 });
  const several = customer.isletme ? chance.whole(2, 7) : chance.oneOf({ '1': 6, '2': 4, '3': 1 });
  // One boiler heats the whole place.
  const count = trade === 'kombi' ? 1 : several;
  const offer = (meetingId?: string) => {
    const plan = { trade, count: Number(count), seller, ...(meetingId && { meetingId }) };
    followUp(firm, offerDevices(firm, customer, plan));
  };
  if (chance.happens(0.45)) survey(firm, customer, trade, offer);
  else if (chance.happens(0.3)) meeting(firm, customer, offer);
  else firm.diary.at(firm.after(chance.whole(30, 240)), offer);
}

const surveyNotes = [
  'Dış ünite balkona, boru 4 metre.',
  'Baca çıkışı uygun, tesisat PPR-C.',
  'Elektrik hattı ayrı çekilecek.',
  'Kolon hattı yeterli, vana değişecek.',
];

export function survey(firm: Firm, customer: Customer, trade: Trade, then: (id: string) => void): Visit {
  const from = addDays(firm.now, firm.chance.whole(1, 3));
  const what = trade === 'kombi' ? 'Kombi keşfi' : 'Klima keşfi';
  const visit = giveVisit(
    firm,
    customer,
    { tur: 'kesif', aciklama: what },
    firm.agenda.take(from, 45),
    'ofis',
  );
  firm.diary.at(new Date(visit.zaman.getTime() + 40 * 60_000), () => {
    changeVisit(firm, visit, { durum: 'tamam', kesifNotu: firm.chance.one(surveyNotes) });
    firm.diary.at(firm.workday(firm.chance.whole(0, 1), 17), () => {
      changeVisit(firm, visit, { kapanis: firm.now });
      then(visit.id);
    });
  });
  return visit;
}

export function meeting(firm: Firm, customer: Customer, then: (id: string) => void): Visit {
  leaveToSeller(firm, customer);
  const zaman = firm.workday(firm.chance.whole(1, 3), firm.chance.whole(10, 16));
  const plan = { tur: 'gorusme' as const, aciklama: 'Teklif görüşmesi', satisciUid: 'satis' };
  const visit = giveVisit(
    firm,
    customer,
    { ...plan, atananUid: 'satis', atananAd: nameOf('satis') },
    { zaman, sure: 60, technician: 'usta1' },
    'satis',
  );
  firm.diary.at(new Date(zaman.getTime() + 60 * 60_000), () => {
    changeVisit(firm, visit, {
      durum: 'tamam',
      baslama: zaman,
      kesifNotu: 'Modeller gösterildi, fiyat istedi.',
    });
    firm.diary.at(firm.after(90), () => then(visit.id));
  });
  return visit;
}

/** From the draft to the customer's answer. */
function followUp(firm: Firm, offer: Offer): void {
  const { chance, diary } = firm;
  const approve = () => {
    decide(firm, offer, 'onaylandi');
    diary.at(firm.after(chance.whole(10, 90)), () => {
      send(firm, offer);
      diary.at(firm.workday(chance.whole(1, 12), chance.whole(10, 17)), () => answer(firm, offer));
    });
  };
  diary.at(firm.workday(chance.whole(0, 1), 17, 45), () => {
    if (chance.happens(0.93)) approve();
    else {
      decide(firm, offer, 'reddedildi', 'İndirim fazla; montaj fiyatına yeniden bak.');
      diary.at(firm.workday(1, 11), () => {
        Object.assign(offer, { onay: 'bekliyor', onayNotu: '', indirim: 0 });
        saveOffer(firm, offer);
        diary.at(firm.after(120), approve);
      });
    }
  });
}

function answer(firm: Firm, offer: Offer): void {
  const { chance, diary } = firm;
  const answers = {
    yes: () => accept(firm, offer),
    link() {
      approveByLink(firm, offer);
      diary.at(firm.workday(0, 18), answers.yes);
    },
    no: () => lose(firm, offer),
    other: () => followUp(firm, revise(firm, offer)),
    silence: () => diary.at(firm.workday(chance.whole(8, 25), 17), answers.no),
  };
  const other = offer.revizyon < 2 ? 8 : 0;
  answers[chance.oneOf({ yes: 46, link: 12, no: 22, other, silence: 14 })]();
}

export const owedFor = (offer: Offer): Paid => ({
  id: offer.id,
  kind: 'teklifler',
  customer: offer.customer,
  total: quoteNetTotal(offer),
  odenen: offer.odenen,
});

function pay(firm: Firm, offer: Offer, share: number): void {
  const owed = owedFor(offer);
  const amount = Math.round(((owed.total - owed.odenen) * share) / 100) * 100 || owed.total - owed.odenen;
  const taker: Uid = firm.chance.oneOf({ satis: 3, muhasebe: 3, ofis: 1 });
  const rest = share === 1 ? owed.total - owed.odenen : amount;
  collect(firm, owed, { amount: rest, method: usualMethod(firm, rest), taker });
  offer.odenen = owed.odenen;
}

function accept(firm: Firm, offer: Offer): void {
  const { chance, diary } = firm;
  win(firm, offer);
  if (chance.happens(0.35)) {
    const signed = { musteriImza: scribble, satisciImza: scribble, musteriAd: offer.musteriAd };
    const text = `${offer.aciklama} için satış sözleşmesi.`;
    const contract = { metin: text, ...signed, satisciAd: offer.yapan, tarih: firm.now };
    firm.change(`teklifler/${offer.id}`, { sozlesme: contract });
  }
  if (chance.happens(0.8)) pay(firm, offer, 0.4);
  // Some change their mind and get their money back.
  if (chance.happens(0.03)) {
    diary.at(firm.workday(2, 12), () => cancelSale(firm, offer));
    return;
  }
  diary.at(firm.after(chance.whole(60, 600)), () =>
    diary.at(firm.workday(0, 12), () => install(firm, offer)),
  );
}

function cancelSale(firm: Firm, offer: Offer): void {
  const reason = 'Müşteri taşınıyor';
  const by = nameOf('patron');
  changeOffer(firm, offer, { durum: 'iptal', iptalSebep: reason, iptalEden: by, iptalTarihi: firm.now });
  const tutar = offer.odenen;
  if (tutar === 0) return;
  const kasaId = enterCash(firm, {
    tutar,
    kategori: 'Müşteriye iade',
    aciklama: `T-${String(offer.no).padStart(4, '0')} · ${offer.musteriAd}`,
    kaynak: 'iadeSatis',
    kaynakId: offer.id,
  });
  firm.change(`kasa/${kasaId}`, { giren: by });
  const refund = { tutar, sebep: reason, eden: by, tarih: firm.now, iptal: false };
  changeOffer(firm, offer, { odenen: 0, iadeEdilen: tutar }, { iadeler: [{ ...refund, kasaId }] });
}

/** The depot gets the material ready meanwhile, so the work begins some days later. */
export function install(firm: Firm, offer: Offer): void {
  const { chance, diary } = firm;
  const { trade, count, customer } = offer;
  const from = firm.workday(chance.whole(2, 5), 9);
  const minutes = Math.min(trade === 'kombi' ? 240 : 60 + 90 * count, 540);
  const plan = {
    aciklama: offer.aciklama,
    teklifId: offer.id,
    malzemeListesi: offer.malzemeler.map(({ stokId, miktar }) => materialOf(stokId!, miktar)),
    kontrolListesi: trade === 'klima' ? checklists.klimaMontaji! : null,
  };
  const visit = giveVisit(firm, customer, plan, firm.agenda.take(from, minutes), 'mudur');
  changeOffer(firm, offer, { randevuId: visit.id });
  if (offer.gorusmeId) firm.change(`randevular/${offer.gorusmeId}`, { sonrakiRandevuId: visit.id });
  const done = () => {
    const brand = good(offer.malzemeler[0]!.stokId!).marka!;
    for (let made = 0; made < count; made++)
      newDevice(firm, customer, trade, { marka: brand, visitId: visit.id });
    writeEarning(firm, visit, trade === 'kombi' ? 'kombiMontaj' : 'klimaMontaj', count);
    closeSale(firm, offer, visit);
  };
  carryOut(firm, visit, { signed: true, afterwards: done }, () => {
    changeOffer(firm, offer, { randevuId: null });
    diary.at(firm.workday(1, 10), () => install(firm, offer));
  });
}

function writeInvoice(firm: Firm, offer: Offer): void {
  const faturaNo = `PRZ${firm.now.getUTCFullYear()}${String(offer.no).padStart(9, '0')}`;
  const faturaTuru = offer.customer.isletme ? 'e-Fatura' : 'e-Arşiv';
  changeOffer(firm, offer, { faturaNo, faturaTuru, faturaTarihi: firm.now });
}

/** The rest of the money, and the invoice within the week. */
function closeSale(firm: Firm, offer: Offer, visit: Visit): void {
  const { chance, diary } = firm;
  const { zaman } = visit;
  const sold = offer.sonucTarihi ?? zaman;
  // Who sells boilers goes through the stages of the gas company with everything.
  const reached = { proje: sold, dagitim: sold, montaj: zaman, test: zaman, kontrol: firm.now };
  changeOffer(firm, offer, { asamalar: { ...reached, sayac: firm.now, gaz: firm.now } });
  diary.at(firm.workday(chance.whole(0, 3), 16, 30), () => {
    writeInvoice(firm, offer);
    if (chance.happens(0.06)) {
      const farkTutar = chance.whole(3, 15) * 100;
      const by = nameOf('muhasebe');
      const why = { farkNotu: 'Boru tekliften uzun çıktı', farkYazan: by, farkTarihi: firm.now };
      changeOffer(firm, offer, { farkTutar, ...why });
    }
  });
  const patience = offer.customer.isletme ? chance.whole(10, 45) : chance.oneOf({ '0': 12, '7': 2, '30': 1 });
  diary.at(addDays(firm.now, Number(patience)), () =>
    diary.at(firm.workday(0, 15), () => {
      pay(firm, offer, 1);
      changeOffer(firm, offer, { asamalar: { ...offer.asamalar, tahsilat: firm.now } });
    }),
  );
}

const counter = ['filtre', 'termostat', 'r32', 'vana', 'sirkulasyon', 'pompa', 'kapasitor', 'priz'];

/** Over the counter, at list price: no approval, paid and taken along at once. */
export function sellOverCounter(firm: Firm, customer: Customer): void {
  const card = firm.chance.one(counter);
  const quantity = firm.chance.whole(1, 2);
  if (firm.warehouse.free(card) <= quantity) return;
  const offer = newOffer(firm, customer, 'satis', {
    tur: 'perakende',
    aciklama: 'Perakende satış',
    onay: 'sinirAlti',
    onayNotu: 'liste fiyatından satış',
    gecerlilikGun: 1,
    malzemeler: [lineOf(firm, card, quantity)],
    durum: 'kabul',
    sonucTarihi: firm.now,
    trade: 'klima',
    count: 0,
  });
  // As the server does: it needs no visit.
  changeOffer(firm, offer, { randevuId: '' });
  writeInvoice(firm, offer);
  const owed = owedFor(offer);
  collect(firm, owed, { method: usualMethod(firm, owed.total), taker: 'satis' });
  deliverSale(firm, offer.id, customer.ad, [materialOf(card, quantity)]);
}
