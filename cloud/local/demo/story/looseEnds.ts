import { addDays, atTime, startOfDay } from '#/kit/text/calendar';
import { appointmentStateFields, controlDecisionFields } from '#/model/appointmentSteps';
import { deliveryCorrectionFields, returnRefusalFields } from '#/model/materialRequestSteps';
import { beginCount, countShelf } from '#cloud/local/demo/story/counts';
import { type Customer, leaveToSeller, newCustomer } from '#cloud/local/demo/story/customers';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { good } from '#cloud/local/demo/story/goods';
import {
  changeRequest,
  handOverList,
  materialOf,
  prepareList,
  reserveForList,
  sendRequest,
} from '#cloud/local/demo/story/materials';
import { askHandover, collect } from '#cloud/local/demo/story/money';
import { enterStaffMovement, payEmployee } from '#cloud/local/demo/story/payroll';
import { holderOf, nameOf, type Technician } from '#cloud/local/demo/story/people';
import { bringInvoice, placeOrder, receive, requestPurchase } from '#cloud/local/demo/story/purchasing';
import { approveByLink, decide, type Offer, offerDevices, send, win } from '#cloud/local/demo/story/quotes';
import { owedFor } from '#cloud/local/demo/story/sales';
import { scribble } from '#cloud/local/demo/story/scribble';
import { maintenance, serve } from '#cloud/local/demo/story/service';
import { changeVisit, giveVisit, type Visit } from '#cloud/local/demo/story/visits';
import { takeIn } from '#cloud/local/demo/story/workshop';

/**
 * What waits for somebody today, whatever the hour and the season: one of everything that a screen can show.
 * Nobody in the story will finish these; they are left for whoever opens the demo.
 */
export function leaveLooseEnds(firm: Firm): void {
  const on = (daysAgo: number, hour: number, event: () => void) =>
    firm.diary.at(atTime(workdayBefore(firm, daysAgo), hour), event);
  const won: Offer[] = [];
  on(3, 11, () => won.push(...leaveQuotes(firm)));
  on(1, 10, () => leaveRequests(firm));
  on(1, 13, () => leaveVisits(firm));
  on(1, 15, () => leavePurchases(firm));
  on(1, 17, () => {
    takeIn(firm, firm.customers.find((one) => one.devices.length > 0)!);
    countShelf(firm, beginCount(firm, 'Montaj'), 'konsol');
    beginCount(firm, 'Elektrik');
  });
  // After Friday's hand-over, or nobody would hold any cash.
  on(1, 19, () => leaveMoney(firm, won));
}

function workdayBefore(firm: Firm, count: number): Date {
  let day = startOfDay(firm.today);
  for (let left = count; left > 0; ) {
    day = addDays(day, -1);
    if (firm.isOpen(day)) left--;
  }
  return day;
}

/** Gives the sales that still have to be planned and paid. */
function leaveQuotes(firm: Firm): Offer[] {
  const offer = (count: number, indirim: number, trade: Offer['trade'] = 'klima') =>
    offerDevices(firm, newCustomer(firm, 'satis'), { trade, count, seller: 'satis', indirim });
  const sent = (one: Offer) => {
    decide(firm, one, 'onaylandi');
    send(firm, one);
    return one;
  };
  // For the manager, and above his limit for the owner.
  offer(1, 1_000);
  offer(4, 45_000);
  decide(firm, offer(1, 9_000), 'reddedildi', 'İndirim fazla; bir daha bak.');
  decide(firm, offer(1, 0, 'kombi'), 'onaylandi');
  sent(offer(2, 0));
  approveByLink(firm, sent(offer(1, 0)));
  const won = [sent(offer(2, 1_500)), sent(offer(1, 0, 'kombi'))];
  for (const one of won) win(firm, one);
  return won;
}

function leaveRequests(firm: Firm): void {
  const technician: Technician = 'usta2';
  const whose = { ustaUid: technician, ustaAd: nameOf(technician), tasiyici: holderOf(technician) };
  const list = (card: string) => {
    const neden = 'Araç yenileme';
    const kalemler = [materialOf(card, 2)];
    const request = sendRequest(firm, { tur: 'liste', ad: neden, neden, kalemler, ...whose });
    reserveForList(firm, request);
    return request;
  };
  prepareList(firm, list('filtre'));
  const delivered = list('sigorta');
  handOverList(firm, delivered);
  const short = list('ntc');
  handOverList(firm, short);
  changeRequest(
    firm,
    short,
    deliveryCorrectionFields([materialOf('ntc', 1)], 'Bir tane eksik çıktı', firm.now),
  );

  const back = { tur: 'iade' as const, ad: 'İade', kalemler: [materialOf('kapasitor', 1)], ...whose };
  sendRequest(firm, { ...back, neden: 'Artan malzeme' });
  const refused = sendRequest(firm, { ...back, neden: 'Bozuk çıktı', stokaGeri: false });
  changeRequest(firm, refused, returnRefusalFields('Kutusu açılmamış, sağlam', nameOf('depo'), firm.now));
  const more = materialOf('boru38', 3);
  sendRequest(firm, { ad: more.ad, adet: 3, kalemler: [more], neden: 'Yetmedi', ...whose, tasiyici: '' });
}

function leaveVisits(firm: Firm): void {
  const visit = (customer: Customer, aciklama: string, zaman: Date, technician: Technician, more = {}) =>
    giveVisit(firm, customer, { aciklama, ...more }, { zaman, sure: 60, technician }, 'ofis');
  const customers = firm.customers.filter((one) => !one.isletme);
  // Each has his own story, and the newest customers wait for their quotes.
  const others = customers.slice(40).values();
  const somebody = () => others.next().value!;
  const { now, today } = firm;
  const done = (one: Visit) =>
    changeVisit(firm, one, {
      ...{ durum: 'tamam', kontrol: 'bekliyor', kullanilan: [] },
      ...{ musteriImza: scribble, musteriImzaAd: one.musteriAd, musteriImzaTarihi: now },
    });

  // Begun yesterday, and nobody has said that it is done.
  const stuck = visit(somebody(), 'Petek temizliği', firm.after(30), 'usta2');
  changeVisit(firm, stuck, appointmentStateFields('yolda', now));
  changeVisit(firm, stuck, appointmentStateFields('basladi', firm.after(35)));
  changeVisit(
    firm,
    visit(somebody(), 'Klima bakımı', firm.after(120), 'usta3'),
    appointmentStateFields('yolda', firm.after(100)),
  );
  done(visit(somebody(), 'Kombi yıllık bakımı', firm.after(-90), 'usta1'));
  const faulty = visit(somebody(), 'Klima bakımı', firm.after(-200), 'usta2');
  done(faulty);
  const missing = ['Drenaj hortumu kelepçelenecek', 'Dış ünitenin fotoğrafı yok'];
  changeVisit(firm, faulty, controlDecisionFields({ known: [], missing, by: nameOf('muhendis') }, now));
  const looked = { tur: 'kesif', durum: 'tamam', kesifNotu: 'Üç oda; dış üniteler çatıya.' };
  visit(somebody(), 'Üç odaya klima keşfi', firm.after(-60), 'usta1', looked);

  // The days ahead are filled, today most of all.
  customers.slice(0, 20).forEach((customer, index) => {
    const [device] = customer.devices;
    const from = addDays(today, Math.max(Math.floor(index / 2) - 2, 0));
    if (device) serve(firm, customer, device, maintenance(firm, customer, device), { from });
  });

  // Today and after: promised, and without a technician.
  const nobody = { atananUid: null, atananAd: '' };
  const promised = { oncelik: 'acil', sozZamani: atTime(today, 17), ...nobody };
  visit(somebody(), 'Kombi sıcak su vermiyor', atTime(today, 16), 'usta1', promised);
  visit(somebody(), 'Salona klima keşfi', atTime(addDays(today, 1), 14), 'usta1', {
    tur: 'kesif',
    ...nobody,
  });
  const talk = { tur: 'gorusme', atananUid: 'satis', atananAd: nameOf('satis'), satisciUid: 'satis' };
  const buyer = somebody();
  leaveToSeller(firm, buyer);
  visit(buyer, 'Yazlık için klima görüşmesi', atTime(addDays(today, 1), 11), 'usta1', talk);

  // Approved, and nobody has written what the customer owes.
  const unpriced = visit(somebody(), 'Oda termostatı değişimi', firm.after(-270), 'usta3');
  done(unpriced);
  const approved = controlDecisionFields({ known: [], missing: [], by: nameOf('muhendis') }, now);
  changeVisit(firm, unpriced, { ...approved, tutar: 'bekliyor' });
}

function leavePurchases(firm: Firm): void {
  const ask = (card: string, miktar: number) =>
    requestPurchase(firm, good(card).tedarikci, [{ good: good(card), miktar }]);
  ask('mitsubishi18', 2);
  ask('pompa', 1);
  placeOrder(firm, ask('kablokanal', 20));
  const partly = ask('ntc', 10);
  placeOrder(firm, partly);
  receive(firm, partly, false);
  bringInvoice(firm, [{ good: good('priz'), miktar: 12 }]);
}

function leaveMoney(firm: Firm, won: readonly Offer[]): void {
  for (const one of won) collect(firm, owedFor(one), { amount: 10_000, method: 'Nakit', taker: 'satis' });
  askHandover(firm, 'satis', 12_500);
  payEmployee(firm, 'usta2', 'avans', 3_000, { yontem: 'Elden', onay: 'bekliyor' });
  const offset = { tur: 'mahsup', tutar: 2_000, etki: 0, onay: 'bekliyor' };
  enterStaffMovement(firm, 'satis', { ...offset, aciklama: 'Üzerindeki nakitten' });
}
