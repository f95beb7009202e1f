import { BehaviorSubject } from 'rxjs';
import { beforeEach, expect, test } from 'vitest';
import { SharedLists } from '#/account/SharedLists';
import type { AttentionSession } from '#/app/attention/attentionView';
import { buildAttentionItems } from '#/app/attention/buildAttentionItems';
import { splitWithTeam } from '#/app/dashboard/waitingForYou';
import { appointment } from '#/model/appointment';
import { cashHandover } from '#/model/cashCustody';
import { customer } from '#/model/customer';
import { device } from '#/model/device';
import { job } from '#/model/job';
import { materialRequest } from '#/model/materialRequest';
import { purchase } from '#/model/purchase';
import { quote } from '#/model/quote';
import { recurringExpense } from '#/model/recurringExpense';
import { member, owner } from '#/model/samples.test.support';
import { staffMovement } from '#/model/staffMovement';
import { stockCard } from '#/model/stockCard';
import { stockCount } from '#/model/stockCount';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T14:45:00+03:00');
const at = (time: string) => ({ toDate: () => new Date(`${time}:00+03:00`) });
const today = (time: string) => at(`2026-12-30T${time}`);

const visit = (id: string, time: string, fields: Fields = {}) =>
  appointment.read(
    id,
    { musteriAd: id, zaman: at(time), atananUid: 'usta', atananAd: 'Hasan', ...fields },
    now,
  );
const sale = (id: string, fields: Fields) =>
  quote.read(id, { musteriAd: id, no: 7, iscilik: 1000, durum: 'kabul', ...fields }, now);

let session: AttentionSession;
beforeEach(() => signIn(owner));

function signIn(person: typeof owner, business = owner) {
  const usta = { ad: 'Hasan', departmanlar: ['usta'] };
  const { ekip } = readUserProfile('patron', { ekip: { usta, uye: { departmanlar: person.departmanlar } } });
  session = Object.assign(new SharedLists(), {
    currentUser: new BehaviorSubject(person),
    business: new BehaviorSubject({ ...business, ekip: { ...ekip, ...business.ekip } }),
    repository: {} as AttentionSession['repository'],
  });
}
const cards = () => buildAttentionItems(session, now);
/** "title: summary", then a line a record. */
const told = () =>
  cards().map(({ title, summary, lines }) => [
    `${title}: ${summary}`,
    ...lines.map((line) => `${line.key} | ${line.title} | ${line.subtitle}`.replaceAll('\u00a0', ' ')),
  ]);

test('nothing waits while nothing is known, nor when nothing is wrong', () => {
  expect(cards()).toEqual([]);
  session.openAppointments.next([visit('later', '2026-12-30T16:00')]);
  expect(cards()).toEqual([]);
});

test('a team reads each late job by itself, one that works alone all earlier ones together', () => {
  const visits = [
    visit('Ece', '2026-12-29T10:00', { durum: 'basladi', cihazBaslik: 'Kombi' }),
    visit('Can', '2026-12-20T10:00', { tur: 'kesif', atananUid: null, atananAd: '' }),
    visit('Efe', '2026-12-30T14:29'),
    visit('still in time', '2026-12-30T14:30'),
    visit('Nur', '2026-12-30T13:00', { durum: 'basladi', sure: 60, baslama: today('13:10') }),
    visit('a meeting', '2026-12-29T10:00', { tur: 'gorusme' }),
  ];
  session.openAppointments.next(visits);
  expect(told()).toEqual([
    [
      'Geciken işler: 2 iş önceki günlerden açık · 1 iş saatinde başlamadı',
      'gecikti:Efe | Efe | 14:29 planlıydı · Hasan',
      // After a week it is told no more.
      'eski:Can:7 | Can | 10 gün önceden kaldı, başlamadı · Keşif · usta atanmadı',
      'eski:Ece:1 | Ece | Dünden kaldı, bitirilmedi · Kombi · Hasan',
    ],
    [
      'Planlı süresini aşan işler: 1 iş planlı süresini aştı',
      'asti:Nur | Nur | 1 sa planlandı, 1 sa 35 dk oldu · Hasan',
    ],
  ]);

  const alone = readUserProfile('patron', {});
  signIn(alone, alone);
  session.openAppointments.next(visits);
  expect(told()[0]).toEqual([
    'Geciken işler: Önceki günlerden 2 açık iş · 1 iş saatinde başlamadı',
    'gecikti:Efe | Efe | 14:29 planlıydı · Hasan',
    'eskiler:30.12.2026 | Önceki günlerden 2 açık iş | Ece · Can',
  ]);

  signIn(member('satis'));
  session.openAppointments.next(visits);
  expect(cards()).toEqual([]);
});

test('a broken promise comes first, one that is near behind the stock', () => {
  session.activeStockCards.next([stockCard.read('boru', { ad: 'Boru', kritik: 5, miktar: 5 }, now)]);
  session.openAppointments.next([
    visit('Ece', '2026-12-30T15:30', { sozZamani: today('15:30'), oncelik: 'acil' }),
  ]);
  expect(told()).toEqual([
    ['Azalan stok: 1 ürün azaldı', 'stok:boru:azaldi | Boru | Kalan 5 adet'],
    [
      'Söz verilen süre: 1 işte söz verilen süre yaklaşıyor',
      'soz:Ece:yakin | Acil · Ece | Süre yaklaşıyor · söz 15:30 · Hasan',
    ],
  ]);
  session.openAppointments.next([
    visit('Ece', '2026-12-30T15:30', { sozZamani: today('15:30') }),
    visit('Can', '2026-12-30T15:00', { sozZamani: today('14:00') }),
    visit('Efe', '2026-12-28T15:00', { sozZamani: at('2026-12-28T17:00') }),
  ]);
  expect(told()[0]).toEqual([
    'Söz verilen süre: 2 işte müşteriye verilen süre geçti',
    'soz:Can:gecti | Can | Süre geçti · söz 14:00 · Hasan',
    'soz:Efe:gecti | Efe | Süre geçti · söz 28 Aralık 17:00 · Hasan',
    'soz:Ece:yakin | Ece | Süre yaklaşıyor · söz 15:30 · Hasan',
  ]);
});

test('invoices are due seven days after the work', () => {
  const done = (id: string, day: string) => sale(id, { asamalar: { kontrol: at(`${day}T10:00`) } });
  session.acceptedSales.next([done('Ece', '2026-12-24'), done('fresh', '2026-12-28')]);
  expect(told()).toEqual([
    [
      'Faturası kesilmemiş satışlar: 1 satışın fatura süresi doluyor',
      'fatura:Ece | Ece | T-0007 · 1 gün kaldı',
    ],
  ]);
  session.acceptedSales.next([done('Ece', '2026-12-24'), done('Can', '2026-12-21')]);
  expect(told()[0]!.slice(0, 2)).toEqual([
    'Faturası kesilmemiş satışlar: 2 satışa fatura kesilmedi · süresi geçen 1',
    'fatura:Can | Can | T-0007 · 2 gün geçti',
  ]);
  session.acceptedSales.next([done('Can', '2026-12-21')]);
  expect(told()[0]![0]).toBe('Faturası kesilmemiş satışlar: 1 satışın fatura süresi geçti');
});

test('what a customer signed through the link waits for its seller, or for the owner when he has left', () => {
  const signed = (id: string, hazirlayanUid: string, sozlesme: Fields = {}) =>
    sale(id, { hazirlayanUid, sozlesme: { kaynak: 'link', musteriImza: 'x', ...sozlesme } });
  const sales = [
    signed('of a seller', 'uye'),
    signed('of one who left', 'eski'),
    signed('complete', 'uye', { satisciImza: 'x' }),
    signed('on the phone', 'uye', { kaynak: '' }),
  ];
  const sent = (id: string, hazirlayanUid: string, musteriOnay: Fields | null) =>
    sale(id, { durum: 'gonderildi', hazirlayanUid, musteriOnay });
  const yes = { ad: 'Ece Öz', tarih: today('09:00') };
  const quotes = [sent('approved', 'uye', yes), sent('orphaned', 'eski', yes), sent('silent', 'uye', null)];
  const departmanlar = ['satis'];
  const ekip = { uye: { departmanlar }, eski: { departmanlar, durdu: true } };
  const team = readUserProfile('patron', { isletme: true, ekip });
  const waitsFor = (person: typeof owner) => {
    signIn(person, team);
    session.salesAwaitingAppointment.next(sales);
    session.sentQuotes.next(quotes);
    const lines = (kind: string) => cards().find((card) => card.kind === kind)?.lines ?? [];
    return [
      ...lines('sozlesme').map(({ title }) => title),
      ...lines('musteriOnayi').map(({ title, subtitle }) => `${title}: ${subtitle.split(' · ')[0]}`),
    ];
  };
  expect(waitsFor(team)).toEqual(['of one who left', 'orphaned: Randevu ver']);
  expect(waitsFor(member('satis'))).toEqual(['of a seller', 'approved: Satışı kaydet']);
});

test('a seller learns what was decided about his offers, until they go out or are given up', () => {
  signIn(member('satis'));
  const draft = (id: string, fields: Fields) =>
    sale(id, {
      durum: 'taslak',
      hazirlayanUid: 'uye',
      onaylayanUid: 'patron',
      onayTarihi: at('2026-12-29T10:00'),
      ...fields,
    });
  const overTheCounter = (id: string, fields: Fields) =>
    draft(id, { tur: 'perakende', tarih: at('2026-12-29T15:00'), ...fields });
  session.quoteDrafts.next([
    draft('Ece', { onay: 'onaylandi' }),
    draft('Can', { onay: 'reddedildi', onayNotu: 'İndirim fazla', onayTarihi: at('2026-12-28T10:00') }),
    draft('asked again', { onay: 'bekliyor' }),
    draft('his own decision', { onay: 'onaylandi', onaylayanUid: 'uye' }),
    draft('given up', { onay: 'reddedildi', onayTarihi: at('2026-12-15T10:00') }),
    // Nobody decides on these. What was sold over the counter without a connection still lacks its money.
    draft('small offer', { onay: 'sinirAlti', onaylayanUid: '', onayTarihi: null }),
    overTheCounter('Efe', { onay: 'sinirAlti', onaylayanUid: '', onayTarihi: null }),
    overTheCounter('Oya', { onay: 'onaylandi', onaylayanUid: 'uye', onayTarihi: at('2026-12-29T16:00') }),
  ]);
  expect(told()).toEqual([
    [
      'Onay sonucu gelen teklifler: 2 teklifin onay sonucu geldi',
      'onaySonucu:Can:reddedildi | Can | Onaylanmadı · İndirim fazla · T-0007 · 1.000 ₺',
      'onaySonucu:Ece:onaylandi | Ece | Onaylandı · gönderilmedi · T-0007 · 1.000 ₺',
    ],
    [
      'Yarım kalan perakende satışlar: 2 perakende satış yarım kaldı',
      'yarimSatis:Efe | Efe | Ödeme bekliyor · T-0007 · 1.000 ₺',
      'yarimSatis:Oya | Oya | Ödeme bekliyor · T-0007 · 1.000 ₺',
    ],
  ]);
});

test('nobody is asked to approve his own offer but the owner', () => {
  const waiting = (hazirlayanUid: string) =>
    sale(hazirlayanUid, { durum: 'taslak', onay: 'bekliyor', hazirlayanUid });
  const asked = (person: typeof owner) => {
    signIn(person);
    session.quotesAwaitingApproval.next([waiting('uye'), waiting('patron')]);
    return cards().flatMap(({ lines }) => lines.map(({ title }) => title));
  };
  expect(asked(member('mudur'))).toEqual(['patron']);
  expect(asked(owner)).toEqual(['uye', 'patron']);
});

test('who has answered by his link comes first, and is told anew; a quote that was never sent comes up, too', () => {
  signIn(member('satis'));
  const sent = (id: string, fields: Fields) =>
    sale(id, { durum: 'gonderildi', hazirlayanUid: 'uye', tarih: at('2026-12-29T10:00'), ...fields });
  session.sentQuotes.next([
    sent('silent', { kararTarihi: at('2026-12-28T00:00') }),
    sent('refused', { kararTarihi: today('09:00'), musteriCevap: 'ret' }),
  ]);
  const draft = { durum: 'taslak', onay: 'sinirAlti' };
  session.quoteDrafts.next([
    sent('never sent', { ...draft, kararTarihi: today('00:00') }),
    sent('written today', { ...draft, kararTarihi: at('2027-01-02T00:00') }),
  ]);
  expect(told()).toEqual([
    [
      'Dönüş günü gelen teklifler: 3 teklifin dönüş günü geldi',
      'donus:refused:30.12.2026:ret | refused | Müşteri istemiyor · T-0007 · 1.000 ₺',
      'donus:never sent:30.12.2026 | never sent | Gönderilebilir · T-0007 · 1.000 ₺',
      'donus:silent:28.12.2026 | silent | Sonucu sor · T-0007 · 1.000 ₺',
    ],
  ]);
});

test('whoever sells is reminded of last week’s meetings of which he has written no outcome', () => {
  const representative = readUserProfile('patron', { rol: 'temsilci' });
  const meetings = (atananUid: string | null, tur: string) => [
    visit('Ece', '2026-12-23T11:00', { tur, atananUid }),
    visit('Can', '2026-12-29T11:00', { tur, atananUid, durum: 'basladi' }),
    visit('a week and a day ago', '2026-12-22T11:00', { tur, atananUid }),
    visit('with a quote', '2026-12-29T11:00', { tur, atananUid, durum: 'tamam' }),
    visit('today', '2026-12-30T09:00', { tur, atananUid }),
  ];
  const expected = [
    [
      'Sonucu yazılmamış görüşmeler: 2 görüşmenin sonucu yazılmadı',
      'gorusme:Ece | Ece | 23 Aralık 11:00 · Sonucu yazılmadı',
      'gorusme:Can | Can | Dün 11:00 · Görüşüldü',
    ],
  ];
  signIn(member('satis'));
  session.openAppointments.next([
    ...meetings('uye', 'gorusme'),
    visit('of a colleague', '2026-12-29T11:00', { tur: 'gorusme', atananUid: 'baska' }),
    visit('work', '2026-12-29T11:00'),
  ]);
  expect(told()).toEqual(expected);
  for (const besides of ['muhasebe', 'ofis'] as const) {
    signIn(member('satis', besides));
    session.openAppointments.next(meetings('uye', 'gorusme'));
    expect(told()).toEqual(expected);
  }
  // What he plans for himself is called work, and given to nobody.
  signIn(representative, representative);
  session.openAppointments.next(meetings(null, 'is'));
  expect(told()).toEqual(expected);
});

test('work that was sent back to somebody who has left waits for the office', () => {
  const usta = { departmanlar: ['usta'] };
  const team = readUserProfile('patron', { isletme: true, ekip: { usta, eski: { ...usta, durdu: true } } });
  signIn(team, team);
  const sentBack = { durum: 'tamam', kontrol: 'eksik', eksikler: [{ metin: 'Kapak' }] };
  session.jobsAwaitingCheck.next([
    visit('with him', '2026-12-30T09:00', sentBack),
    visit('of who left', '2026-12-30T09:00', { ...sentBack, atananUid: 'eski' }),
  ]);
  expect(cards().map(({ kind, lines }) => [kind, ...lines.map(({ title }) => title)])).toEqual([
    ['eksik', 'with him'],
    ['kontrol', 'of who left'],
  ]);
});

test('what runs out is told to a seller who has the depot, not to one who only sells', () => {
  const told = (person: typeof owner) => {
    signIn(person);
    session.activeStockCards.next([stockCard.read('boru', { ad: 'Boru', kritik: 5, miktar: 0 }, now)]);
    return cards().map(({ kind }) => kind);
  };
  expect([told(member('satis', 'depo')), told(member('satis'))]).toEqual([['stok'], []]);
});

test('material: what to prepare, what waits ready, and what comes back from a cancelled job', () => {
  const request = (id: string, fields: Fields) =>
    materialRequest.read(id, { ustaAd: 'Hasan', ...fields }, now);
  const prepared = [{ ad: 'Boru', miktar: 2, hazir: true }];
  const cancelled = { tur: 'liste', randevuIptal: true };
  session.openMaterialRequests.next([
    request('list', { tur: 'liste', musteriAd: 'Ece' }),
    request('goods', { tur: 'kabul', ad: 'Mal kabulü', faturaNo: 'A-1', kalemler: prepared }),
    request('ready', { tur: 'liste', durum: 'hazir' }),
    request('cancelled', { ...cancelled, kalemler: prepared }),
    request('never begun', cancelled),
  ]);
  expect(told()).toEqual([
    [
      'Depo işleri: 2 depo işi bekliyor',
      'talep:list | Malzeme listesi | Hasan · Ece',
      'talep:goods | Mal kabulü | 1 kalem · A-1',
    ],
    [
      'İş iptal edildi · rafa geri koy: İptal edilen işin malzemesi rafa dönecek',
      'rafa:cancelled | Malzeme listesi | Hasan',
    ],
    ['Teslim alınmayan malzeme: 1 hazır malzeme teslim alınmadı', 'hazir:ready | Malzeme listesi | Hasan'],
  ]);
});

test('a team that keeps no stock isn’t asked about goods of finished jobs', () => {
  const waiting = (stock: number | undefined, business = owner) => {
    signIn(owner, business);
    session.openMaterialRequests.next(
      [{}, { randevuBitti: true }, { randevuBitti: true, durum: 'hazir' }].map((fields, index) =>
        materialRequest.read(String(index), { tur: 'liste', ...fields }, now),
      ),
    );
    if (stock !== undefined) {
      const crane = { kartTuru: 'hizmet', miktar: 3 };
      session.activeStockCards.next(
        [crane, { miktar: stock }].map((fields) => stockCard.read('k', fields, now)),
      );
    }
    return cards().flatMap(({ lines }) => lines.map(({ key }) => key));
  };
  const all = ['talep:0', 'talep:1', 'hazir:2'];
  const depot = { depo: { departmanlar: ['depo'] } };
  expect(waiting(0)).toEqual(['talep:0']);
  expect(waiting(undefined)).toEqual(all);
  expect(waiting(1)).toEqual(all);
  expect(waiting(0, readUserProfile('patron', { isletme: true, ekip: depot }))).toEqual(all);
});

test('a purchase waits for whoever can take its next step', () => {
  const order = (durum: string, isteyenUid = 'baskasi') => purchase.read(durum, { durum, isteyenUid }, now);
  const waits = (person: typeof owner, ...orders: ReturnType<typeof order>[]) => {
    signIn(person);
    session.openPurchases.next(orders);
    return cards().flatMap(({ lines }) => lines.map((line) => line.key.split(':')[2]));
  };
  const all = [order('onayda'), order('onaylandi'), order('siparis'), order('kismen')];
  expect(waits(owner, ...all, order('onayda', 'patron'))).toHaveLength(5);
  expect(waits(owner, order('siparis'), order('onayda'))).toEqual(['onayda', 'siparis']);
  expect(waits(member('depo'), ...all)).toEqual(['siparis', 'kismen']);
  expect(waits(member('muhasebe'), ...all)).toEqual(['onaylandi']);
  expect(waits(member('mudur'), order('onayda', 'uye'))).toEqual([]);
});

test('cash, denied payments and refunds wait for whoever keeps the desk', () => {
  const handover = { kisiAd: 'Burak Tan', tutar: 20_000, tarih: at('2026-12-30T19:00') };
  const payment = { tutar: 12_000, tarih: at('2026-12-29T10:00'), onayNotu: '3.000 aldım' };
  const cancelled = (id: string, iptalTarihi: string, fields: Fields = {}) =>
    job.read(
      id,
      {
        musteriAd: 'Ayşe Demir',
        islemler: ['Kombi bakımı'],
        odenen: 1590,
        iptal: true,
        iptalSebep: 'Müşteri vazgeçti',
        iptalTarihi: at(iptalTarihi),
        ...fields,
      },
      now,
    );
  const { ekip: team } = readUserProfile('patron', { ekip: { uye: { departmanlar: ['muhasebe'] } } });
  const waitsFor = (person: typeof owner) => {
    signIn(person, { ...owner, ekip: team });
    session.waitingHandovers.next([cashHandover.read('t1', handover, now)]);
    session.disputedPayments.next([
      staffMovement.read('p1', { ...payment, kisiUid: 'hasan', kisiAd: 'Hasan Çelik' }, now),
      staffMovement.read('p2', { ...payment, kisiUid: 'uye', kisiAd: 'Hülya Er' }, now),
    ]);
    session.cancelledJobs.next([
      cancelled('lately', '2026-12-20T10:00'),
      cancelled('long ago', '2026-11-20T10:00'),
      cancelled('given back', '2026-12-20T10:00', { iadeEdilen: 1590 }),
    ]);
    return told();
  };
  expect(waitsFor(member('muhasebe'))).toEqual([
    [
      'Teslim alınacak nakit: 1 nakit teslimi onay bekliyor',
      'nakit:t1 | Burak Tan | 20.000 ₺ teslim etti · 30 Aralık 19:00',
    ],
    [
      'Alınmadığı bildirilen ödemeler: 1 ödemenin alınmadığı bildirildi',
      'itiraz:p1 | Hasan Çelik | 12.000 ₺ · 29 Aralık · 3.000 aldım',
    ],
    [
      'İptal edilen işlerin parası: 1 iptal edilen işin parası iade edilmedi',
      'iade:lately | Ayşe Demir | 1.590 ₺ · Kombi bakımı · Müşteri vazgeçti',
    ],
  ]);
  // What accounting itself didn't get, the owner puts right.
  expect(waitsFor(owner)[1]).toHaveLength(3);
  const { mine } = splitWithTeam(cards(), new Set(['muhasebe']));
  expect(mine.map(({ title }) => title)).toEqual(['Alınmadığı bildirilen ödemeler']);
});

test('approved work waits for its amount', () => {
  session.workWithoutAmount.next([visit('Filiz Gül', '2026-12-28T10:00', { aciklama: 'Kombi bakımı' })]);
  expect(told()).toEqual([
    [
      'Tutarı yazılmayan işler: 1 işin müşteri tutarı yazılmadı',
      'tutar:Filiz Gül | Filiz Gül | 28 Aralık · Hasan · Kombi bakımı',
    ],
  ]);
});

test('what has to be counted again waits for whoever counted it, and for nobody’s approval', () => {
  const recount = { durum: 'yeniden', sayanUid: 'uye', yenidenSay: ['boru', 'vana', 'conta'] };
  const waitsFor = (person: typeof owner) => {
    signIn(person);
    session.countsAwaitingApproval.next([stockCount.read('s1', recount, now)]);
    return told();
  };
  expect(waitsFor(member('depo'))).toEqual([
    [
      'Yeniden sayılacaklar: 1 sayımda yeniden sayılacak kalem var',
      'yenidenSay:s1 | Ana depo | 3 kalem yeniden sayılacak',
    ],
  ]);
  expect(waitsFor(owner)).toEqual([]);
});

test('the owner reads what is wrong with his server, a missing copy from the second day on; his staff never', () => {
  const told = (kopyasiz: string, person = owner, isletme = true, diskDoluyor?: ReturnType<typeof at>) => {
    signIn(person, readUserProfile('patron', { isletme, kopyasiz: at(kopyasiz), diskDoluyor }));
    return cards().map(({ title, summary, onTap }) => [title, summary, onTap]);
  };
  const full = ['Sunucunun diski', 'Sunucunun diski doluyor', undefined];
  const since = (days: number) => [
    ['Diğer diskteki kopya', `Kayıtlar ${days} gündür diğer diske tam kopyalanamıyor`, undefined],
  ];
  expect(told('2026-12-30T00:10')).toEqual([]);
  expect(told('2026-12-29T23:50')).toEqual(since(1));
  expect(told('2026-12-27T04:00', owner, false, today('04:00'))).toEqual([full, ...since(3)]);
  expect(told('2026-12-27T04:00', member('mudur', 'muhasebe'), true, today('04:00'))).toEqual([]);
});

test('money, counts, documents and reminders of the owner', () => {
  const belgeOzeti = [
    { id: 'tse', ad: 'TSE', no: '12', bitis: today('00:00') },
    { id: 'far', ad: 'Ustalık', bitis: at('2027-06-01T00:00') },
    { id: 'old', ad: 'F-gaz', bitis: at('2026-12-01T00:00') },
  ];
  signIn(owner, readUserProfile('patron', { isletme: true, belgeOzeti }));
  session.customers.next([customer.read('ece', { ad: 'Ece Öz' }, now)]);
  const bakim = { marka: 'Eca', tur: 'Kombi', bakimAy: 12, sonBakim: at('2026-01-02T09:00') };
  session.devices.next([device.read('kombi', { musteriId: 'ece', ...bakim }, now)]);
  const rent = { ad: 'Kira', tutar: 9000, gun: 1, sonAy: '2026-09', olusturma: at('2026-01-01T10:00') };
  session.recurringExpenses.next([recurringExpense.read('kira', rent, now)]);
  session.countsAwaitingApproval.next([
    stockCount.read('of the owner himself', { durum: 'onayda', sayanUid: 'patron' }, now),
    stockCount.read('depo', { durum: 'onayda', sayanUid: 'uye', sayanAd: 'Kemal', farkTutari: 250 }, now),
  ]);
  expect(told()).toEqual([
    ['Ödenecek giderler: 1 gider ödenecek', 'gider:kira:2026-10 | Kira | 9.000 ₺ · Ekim · 3 ay bekliyor'],
    [
      'İşletme belgeleri: 1 belgenin süresi doldu',
      'belge:old:doldu | F-gaz | Süresi doldu · 01.12.2026',
      'belge:tse:bugun | TSE · No 12 | Bugün bitiyor',
    ],
    [
      'Onay bekleyen sayımlar: 1 sayım onayını bekliyor',
      'sayim:depo | Ana depo · Kemal | Fark 250 ₺ · 0 kalem',
    ],
    [
      'Bakımı gelen cihazlar: 1 cihazın bakımı geldi',
      `bakim:kombi:${new Date('2027-01-02T09:00+03:00').getTime()} | Ece Öz | Eca kombi · Bakım 3 gün sonra`,
    ],
  ]);
  expect(cards()[0]!.detail).toBe('Toplam 27.000\u00a0₺');
});
