import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { cancellationLine } from '#/model/cancellation';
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
  quotesDueForDecision,
} from '#/model/quoteLists';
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

test('the home lists what waits for an answer, for whom it waits', () => {
  const departmanlar = ['satis'];
  const ekip = {
    s: { departmanlar },
    left: { departmanlar, durdu: true },
    depot: { departmanlar: ['depo'] },
  };
  const business = readUserProfile('b', { isletme: true, ekip });
  const seller = readUserProfile('s', { rol: 'calisan', departmanlar });
  const planner = readUserProfile('o', { rol: 'calisan', departmanlar: ['ofis'] });
  const due = { durum: 'gonderildi', kararTarihi: stored(now) };
  const approval = { ad: 'Ada', tarih: stored(now) };
  const quotes = [
    read({ ...due, hazirlayanUid: 's' }, "the seller's"),
    read(due, "nobody's"),
    read({ ...due, hazirlayanUid: 'left' }, 'of who left'),
    read({ ...due, hazirlayanUid: 'depot' }, 'of who sells no more'),
    read({ ...due, hazirlayanUid: 's', musteriOnay: approval }, 'approved'),
    read({ ...due, kararTarihi: stored(momentAt(2026, 12, 31)), hazirlayanUid: 's' }, 'tomorrow'),
    read({ ...due, durum: 'kabul', hazirlayanUid: 's' }, 'sold'),
  ];
  const ids = (found: { id: string }[]) => found.map((one) => one.id);
  expect(ids(quotesDueForDecision(quotes, { person: seller, business }, now))).toEqual(["the seller's"]);
  for (const person of [business, planner])
    expect(ids(quotesDueForDecision(quotes, { person, business }, now))).toEqual([
      "nobody's",
      'of who left',
      'of who sells no more',
    ]);
  expect(ids(approvedOpenQuotes(quotes, { person: seller, business }))).toEqual(['approved']);
  expect(ids(acceptedQuotesInPeriod(quotes, now, momentAt(2027, 1, 1)))).toEqual(['sold']);
  expect(acceptedQuotesInPeriod(quotes, momentAt(2026, 12, 1), now)).toEqual([]);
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
