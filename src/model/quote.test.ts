import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { cancellationLine } from '#/model/cancellation';
import { customer } from '#/model/customer';
import {
  quote,
  quoteCancellation,
  quoteChanges,
  quoteNetTotal,
  quoteNumberLabel,
  quoteToMap,
} from '#/model/quote';
import {
  acceptedQuotesInPeriod,
  approvedOpenQuotes,
  daysToInvoiceDeadline,
  followsQuote,
  quotesDueForDecision,
  salesAwaitingAppointment,
} from '#/model/quoteLists';
import { computeUserRights } from '#/model/rights';
import { now, stored } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import { type Fields, removed } from '#/model/writes';

const read = (document: Fields, id = 't1') => quote.read(id, document, now);

test('an empty document is a draft without a number', () => {
  const empty = read({
    durum: 'onaylandi',
    onay: 'kabul',
    tur: 'Perakende',
    tarih: 5,
    musteriOnay: { ad: 'Ada' },
  });
  expect(empty).toMatchObject({
    durum: 'taslak',
    onay: '',
    tur: '',
    tarih: now,
    gecerlilikGun: 30,
    musteriOnay: null,
    sozlesme: null,
  });
  expect(quoteNumberLabel(empty)).toBe('Numara bekliyor');
  expect(quoteNumberLabel({ no: 42, revizyon: 2 })).toBe('T-0042-R2');
});

test('totals add rounded lines and never fall below 0', () => {
  const malzemeler = [{ ad: 'Boru', miktar: 2.5, birimFiyat: 3 }, { ad: 'Vana', birimFiyat: 10 }, 'x'];
  expect(quoteNetTotal(read({ malzemeler, iscilik: 100, indirim: 20 }))).toBe(98);
  expect(quoteNetTotal(read({ iscilik: 100, indirim: 150 }))).toBe(0);
  expect(read({ malzemeler }).malzemeler[1]).toEqual({
    stokId: null,
    ad: 'Vana',
    miktar: 1,
    birim: 'adet',
    birimFiyat: 10,
    birimMaliyet: 0,
  });
});

test('saving an edited quote leaves contract, stages and money given back alone', () => {
  const one = read({ aciklama: ' Kombi ', iscilik: 500, asamalar: { kesif: stored(now) }, farkTutar: 5 });
  const whole = quoteToMap(one);
  expect(whole).toMatchObject({ aciklama: 'Kombi', toplam: 500, randevuId: null });
  for (const key of [
    'tur',
    'isyeriDisi',
    'iscilikKalemleri',
    'asamalar',
    'farkTutar',
    'sozlesme',
    'iadeler',
  ]) {
    expect(whole).not.toHaveProperty(key);
  }
  const before: typeof one = { ...one, isyeriDisi: true, indirim: 50, farkTutar: 0, asamalar: {} };
  expect(quoteChanges(before, one)).toEqual({
    isyeriDisi: removed,
    malzemeler: [],
    iscilik: 500,
    iscilikKalemleri: removed,
    indirim: 0,
    toplam: 500,
  });
});

test("a cancelled quote tells whose words cancelled it, the approver's too", () => {
  const keys = { onayNotu: 'Pahalı', onaylayan: 'Ada', onayTarihi: stored(momentAt(2026, 3, 5)) };
  const cancelled = quoteCancellation(read({ durum: 'iptal', ...keys }));
  expect(cancellationLine(cancelled!)).toBe('İptal: Pahalı · Ada · 5 Mart');
  expect(quoteCancellation(read({ durum: 'ret', iptalSebep: 'x' }))).toBeNull();
  expect(cancellationLine({ sebep: '', eden: '', tarih: null })).toBe('İptal: -');
});

const team = readUserProfile('patron', {
  isletme: true,
  yetkiliAdi: 'Ada',
  ekip: {
    burak: { departmanlar: ['satis'] },
    derya: { departmanlar: ['satis'] },
    hulya: { departmanlar: ['satis', 'muhasebe'] },
    elif: { departmanlar: ['ofis'] },
    left: { departmanlar: ['satis'], durdu: true },
    depot: { departmanlar: ['depo'] },
  },
});
const customers = ['burak', 'derya'].map((satisciUid) =>
  customer.read(`customer of ${satisciUid}`, { satisciUid }, now),
);
/** Who goes on with it, of the owner and all who work here. */
function followers(fields: Fields, known = customers): string[] {
  const one = read({
    durum: 'gonderildi',
    musteriId: 'customer of burak',
    hazirlayanUid: 'burak',
    ...fields,
  });
  return ['patron', ...Object.keys(team.ekip)].filter((uid) => {
    const profile = { rol: 'calisan', calisanAdi: uid, departmanlar: team.ekip[uid]?.departmanlar };
    const person = uid === 'patron' ? team : readUserProfile(uid, profile);
    const { isSalesOnly } = computeUserRights(person, team);
    const own = known.filter(({ satisciUid }) => !isSalesOnly || satisciUid === uid);
    return followsQuote(one, { person, business: team, customers: own }, now);
  });
}

test('a quote is with its seller while he can go on with it, else with those who see all of them', () => {
  const office = ['patron', 'hulya', 'elif'];
  expect(followers({})).toEqual(['burak']);
  expect(followers({ musteriId: 'customer of derya' })).toEqual(office);
  for (const hazirlayanUid of ['left', 'depot', '']) expect(followers({ hazirlayanUid })).toEqual(office);
  // She sees every customer, so she keeps her quotes.
  expect(followers({ hazirlayanUid: 'hulya' })).toEqual(['hulya']);
  // The new version is the work of whoever wrote it, too.
  expect(followers({ yapan: 'elif' })).toEqual(['burak', 'elif']);
  expect(followers({ yapan: 'Ada (patron)' })).toEqual(['patron', 'burak']);
  expect(followers({ yapan: 'burak', musteriId: 'customer of derya' })).toEqual(office);
  // On a new phone of the office no customer has come yet.
  expect(followers({}, [])).toEqual([]);
});

test('who has waited a whole day for an answer to his own is told to the office, too', () => {
  const at = (day: number, hour: number) => stored(momentAt(2026, 12, day, hour));
  const yes = (day: number, hour: number) => ({ musteriOnay: { ad: 'Sibel', tarih: at(day, hour) } });
  for (const onMonday of [yes(28, 23), { musteriCevap: 'ara', kararTarihi: at(28, 23) }])
    expect(followers(onMonday)).toEqual(['patron', 'burak', 'hulya', 'elif']);
  for (const onTuesday of [yes(29, 0), { musteriCevap: 'ara', kararTarihi: at(29, 0) }])
    expect(followers(onTuesday)).toEqual(['burak']);
  // Nobody has answered: it is only the day to ask him.
  expect(followers({ kararTarihi: at(20, 9) })).toEqual(['burak']);
});

test('the home lists what waits for an answer', () => {
  const due = { durum: 'gonderildi', hazirlayanUid: 'elif', kararTarihi: stored(now) };
  const quotes = [
    read(due, 'due'),
    read({ ...due, musteriOnay: { ad: 'Ada', tarih: stored(now) } }, 'approved'),
    read({ ...due, kararTarihi: stored(momentAt(2026, 12, 31)) }, 'tomorrow'),
    read({ ...due, durum: 'kabul' }, 'sold'),
  ];
  const viewer = { person: readUserProfile('elif', {}), business: team, customers };
  const ids = (found: { id: string }[]) => found.map((one) => one.id);
  expect(ids(quotesDueForDecision(quotes, viewer, now))).toEqual(['due']);
  expect(ids(approvedOpenQuotes(quotes, viewer, now))).toEqual(['approved']);
  expect(ids(acceptedQuotesInPeriod(quotes, now, momentAt(2027, 1, 1)))).toEqual(['sold']);
  expect(acceptedQuotesInPeriod(quotes, momentAt(2026, 12, 1), now)).toEqual([]);
});

test('sold work waits for its day: first who has waited longest of a month, then what is older', () => {
  const sold = (month: number, day: number) =>
    read({ durum: 'kabul', sonucTarihi: stored(momentAt(2026, month, day)) }, `${day}.${month}`);
  const sales = [sold(5, 3), sold(12, 29), sold(11, 29), sold(11, 30), sold(12, 20)];
  const waiting = salesAwaitingAppointment(sales, now).map(({ id }) => id);
  expect(waiting).toEqual(['30.11', '20.12', '29.12', '29.11', '3.5']);
});

test('an invoice is due within seven calendar days of the final check', () => {
  const sold = { durum: 'kabul', asamalar: { kontrol: stored(momentAt(2026, 12, 21, 23)) } };
  expect(daysToInvoiceDeadline(read(sold), now)).toBe(-2);
  expect(daysToInvoiceDeadline(read({ ...sold, faturaNo: ' 12 ' }), now)).toBeNull();
  expect(daysToInvoiceDeadline(read({ durum: 'kabul', sonucTarihi: stored(now) }), now)).toBeNull();
  expect(
    daysToInvoiceDeadline(read({ durum: 'kabul', tur: 'perakende', sonucTarihi: stored(now) }), now),
  ).toBe(7);
});
