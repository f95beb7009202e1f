import { expect, test, vi } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { device } from '#/model/device';
import { type QuoteRecord, quote } from '#/model/quote';
import { quoteFigures } from '#/model/quoteFigures';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import { endedMeeting } from '#/quotes/editor/endedMeeting';
import { draftOf, formOfQuote, newQuoteForm, type QuoteForm } from '#/quotes/editor/quoteForm';
import { quoteProblem } from '#/quotes/editor/quoteProblem';
import { quoteWrites } from '#/quotes/editor/quoteWrites';
import type { QuoteEditorProps } from '#/quotes/pages';

vi.mock('#/data/query', () => ({}));

const now = new Date('2026-12-30T09:30:00Z');
const day = (date: string) => new Date(`${date}T00:00:00+03:00`);
const business = (more: Fields = {}) =>
  readUserProfile('b', { isletme: true, yetkiliAdi: 'Nermin', ...more });
const member = (id: string, duty: string) =>
  readUserProfile(id, { rol: 'calisan', isletmeUid: 'b', calisanAdi: id, departmanlar: [duty] });
const ayse = customer.read('ayse', { ad: 'Ayşe Demir' }, now);
const devices = ['klima', 'kombi'].map((id) => device.read(id, { musteriId: 'ayse', tur: id }, now));
const line = (ad: string, more: Fields = {}) => ({
  stokId: null,
  ad,
  miktar: 1,
  birim: 'adet',
  birimFiyat: 100,
  birimMaliyet: 60,
  ...more,
});
const card = (id: string, more: Fields): StockCardRecord => stockCard.read(id, more, now);

interface Case {
  owner?: ReturnType<typeof business>;
  person?: ReturnType<typeof business>;
  opened?: QuoteRecord;
  isRevision?: boolean;
  form?: Partial<QuoteForm>;
  cards?: StockCardRecord[];
  meeting?: Fields;
  formerMeeting?: Fields;
}
function save({ owner = business(), person = owner, opened, isRevision = false, ...more }: Case) {
  const form = { ...(opened ? formOfQuote(opened, ayse, isRevision) : newQuoteForm(ayse)), ...more.form };
  const edit = {
    draft: draftOf(form),
    person,
    business: owner,
    labourList: [],
    stockCards: [],
    opened: opened ?? null,
    isRevision,
  };
  const meeting = more.meeting && appointment.read('m', more.meeting, now);
  const formerMeeting = more.formerMeeting ? appointment.read('g', more.formerMeeting, now) : null;
  const id = opened && !isRevision ? opened.id : 'new';
  let count = 0;
  const groups = quoteWrites(
    { form, edit, customer: ayse, devices, opened, meeting, formerMeeting, id, no: opened?.no ?? 7, now },
    repositoryFor(person, owner),
    { cards: more.cards ?? [], newId: () => `card${++count}` },
  );
  return {
    labels: groups.map((group) => group.label),
    /** By path below the business. */
    written: Object.fromEntries(
      groups.flatMap(({ writes }) =>
        writes.map((write): [string, Fields] => [
          write.path.slice('users/b/'.length),
          'set' in write ? write.set : 'update' in write ? write.update : 'merge' in write ? write.merge : {},
        ]),
      ),
    ),
  };
}

const stored = (more: Fields = {}): QuoteRecord => ({
  ...quote.read('q', { no: 7, musteriId: 'ayse', musteriAd: 'Ayşe Demir', hazirlayanUid: 'satis' }, now),
  tarih: new Date('2026-12-20T18:00:00Z'),
  kararTarihi: new Date('2026-12-27T06:00:00Z'),
  malzemeler: [line('Vana', { stokId: 'vana', birimMaliyet: 0 })],
  onay: 'onaylandi',
  onaylayan: 'Selim',
  onaylayanUid: 'selim',
  ...more,
});

test('a new quote of a salesperson waits for approval, without costs, asked about on a day', () => {
  const { written, labels } = save({
    person: member('satis', 'satis'),
    form: { aciklama: ' Montaj ', malzemeler: [line('Vana', { stokId: 'vana' })], indirim: '10' },
    meeting: {},
  });
  expect(labels).toEqual(['Teklif', 'Görüşme']);
  expect(written['teklifler/new']).toMatchObject({
    no: 7,
    onay: 'bekliyor',
    onaylayan: '',
    yapan: 'satis',
    hazirlayanUid: 'satis',
    aciklama: 'Montaj',
    malzemeler: [{ birimMaliyet: 0 }],
    toplam: 90,
    kararTarihi: day('2027-01-02'),
    gorusmeId: 'm',
  });
  expect(written['randevular/m']).toEqual({ durum: 'tamam', verilenTeklifId: 'new' });
  expect(save({ meeting: { durum: 'iptal' } }).labels).toEqual(['Teklif']);
});

test('whoever may approve does so by saving; a manager within his limit and never for himself', () => {
  const manager = member('mudur', 'mudur');
  const rows: [Case, string, string][] = [
    [{ form: { indirim: '50' } }, 'onaylandi', 'Nermin (patron)'],
    [{ person: manager }, 'bekliyor', ''],
    [{ person: manager, opened: stored(), isRevision: true, form: { indirim: '10' } }, 'onaylandi', 'mudur'],
    [{ person: manager, opened: stored(), isRevision: true, form: { indirim: '11' } }, 'bekliyor', ''],
    [{ owner: business({ isletme: false }) }, '', ''],
  ];
  for (const [one, onay, onaylayan] of rows) {
    const malzemeler = [line('Vana', { stokId: 'vana' })];
    const { written } = save({ ...one, form: { malzemeler, ...one.form } });
    expect(written['teklifler/new']).toMatchObject({ onay, onaylayan });
  }
});

test('a revision takes the place of the old quote', () => {
  const { written } = save({ opened: stored({ revizyon: 2 }), isRevision: true });
  expect(written['teklifler/new']).toMatchObject({
    no: 7,
    revizyon: 3,
    oncekiId: 'q',
    hazirlayanUid: 'satis',
    tarih: now,
    kararTarihi: day('2027-01-02'),
  });
  // Its customer hasn't signed, as far as this phone knows; otherwise the server refuses both.
  expect(written['teklifler/q']).toEqual({ durum: 'revize', sonrakiId: 'new', musteriOnay: null });
  const musteriOnay = { imza: '', ad: 'Ayşe Demir', tarih: now };
  const signed = save({ opened: stored({ musteriOnay }), isRevision: true }).written['teklifler/q'];
  expect(signed).toEqual({ durum: 'revize', sonrakiId: 'new' });
});

test('a new version ends the second visit, and what was noted at both goes to the technician', () => {
  const first = { kesifNotu: 'Kolon hattı yeterli' };
  const revise = (more: Case) =>
    save({ opened: stored({ gorusmeId: 'g' }), isRevision: true, formerMeeting: first, ...more }).written;
  const second = { durum: 'basladi', kesifNotu: 'Baca 2 m uzatılacak' };
  const done = { durum: 'tamam', verilenTeklifId: 'new' };
  const written = revise({ meeting: second });
  expect(written['randevular/m']).toEqual({ ...done, kesifNotu: 'Baca 2 m uzatılacak\nKolon hattı yeterli' });
  expect(written['teklifler/new']).toEqual({ gorusmeId: 'm' });
  // Who works alone has both before him.
  const alone = business({ isletme: false });
  expect(revise({ meeting: second, owner: alone })['randevular/m']).toEqual(done);

  const cancelled = revise({ meeting: { ...second, durum: 'iptal' } });
  expect(cancelled['randevular/m']).toBeUndefined();
  expect(cancelled['teklifler/new']).toMatchObject({ gorusmeId: 'g' });
});

test('the meeting that a quote ends is his newest with this customer; a new version ends none that lies ahead', () => {
  const seller = member('satis', 'satis');
  const visit = (id: string, hour: number, more: Fields = {}) => ({
    ...appointment.read(id, { tur: 'gorusme', musteriId: 'ayse', atananUid: 'satis', ...more }, now),
    zaman: new Date(now.getTime() + hour * 3_600_000),
  });
  const visits = [
    visit('held', -30, { durum: 'basladi' }),
    visit('earlier', -50, { durum: 'basladi' }),
    visit('waits', -1),
    // He was there before the hour.
    visit('early', 2, { durum: 'basladi', musteriId: 'can' }),
    visit('colleague', -2, { durum: 'basladi', atananUid: 'ece' }),
    visit('neighbour', -2, { durum: 'basladi', musteriId: 'ali' }),
  ];
  const endedBy = (opened: Partial<QuoteEditorProps>) =>
    endedMeeting({ customer: ayse, ...opened }, visits, { person: seller, business: business() }, now)?.id;
  expect(endedBy({})).toBe('waits');
  expect(endedBy({ quote: stored(), isRevision: true })).toBe('held');
  expect(endedBy({ quote: stored() })).toBeUndefined();
  expect(endedBy({ quote: stored(), isRevision: true, customer: { ...ayse, id: 'can' } })).toBe('early');
});

test('an edit writes what was changed: colleagues and the customer may have written the rest', () => {
  const person = member('satis', 'satis');
  const edit = (form: Partial<QuoteForm>) => save({ person, opened: stored(), form }).written['teklifler/q']!;
  expect(edit({})).toEqual({ onay: 'bekliyor', onayNotu: '' });
  expect(edit({ not: 'KDV dahil', followUpDays: null })).toEqual({
    not: 'KDV dahil',
    kararTarihi: null,
    onay: 'bekliyor',
    onayNotu: '',
  });
  // The rules add them up.
  expect(Object.keys(edit({ indirim: '5' })).sort()).toEqual(
    ['indirim', 'iscilik', 'iscilikKalemleri', 'malzemeler', 'onay', 'onayNotu', 'toplam'].sort(),
  );
});

test('an offer keeps what was chosen about VAT when it was written, and its new version keeps it too', () => {
  const vatOf = (choice: string, more: Case = {}) =>
    Object.values(save({ owner: business({ fiyatKdv: choice }), ...more }).written)[0]!.fiyatKdv;
  const revised = (fiyatKdv?: string) => vatOf('haric', { opened: stored({ fiyatKdv }), isRevision: true });
  const opened = stored({ fiyatKdv: 'dahil' });
  expect([vatOf('haric'), vatOf('')]).toEqual(['haric', 'yok']);
  expect([revised('dahil'), revised('yok'), revised()]).toEqual(['dahil', 'yok', 'haric']);
  expect(vatOf('haric', { opened, form: { not: 'x' } })).toBeUndefined();
});

test('lines typed by hand find their card or open one for all of their name', () => {
  const { written, labels } = save({
    cards: [card('vana', { ad: 'Radyatör Vanası' }), card('hortum', { ad: 'Hortum', birim: 'paket' })],
    form: {
      malzemeler: [
        line('radyatör vanası'),
        line('Bakır boru'),
        line(' bakır  BORU'),
        line('Hortum', { birim: 'metre' }),
      ],
    },
  });
  expect(labels).toEqual(['Stok kartı', 'Teklif']);
  const lines = written['teklifler/new']!.malzemeler as { stokId: string | null }[];
  expect(lines.map((one) => one.stokId)).toEqual(['vana', 'card1', 'card1', null]);
  expect(written['stok/card1']).toMatchObject({
    ad: 'Bakır boru',
    miktar: 0,
    kdv: 20,
    onay: 'bekliyor',
    kaynak: 'teklif',
    isteyen: 'Nermin (patron)',
    teklifId: 'new',
  });

  // A boiler that comes with its carriage has to leave the stock.
  const names = ['Kargo bedeli', 'Baymak kombi, nakliye dahil'];
  const kinds = save({ form: { malzemeler: names.map((ad) => line(ad)) } }).written;
  expect([kinds['stok/card1']?.kartTuru, kinds['stok/card2']?.kartTuru]).toEqual(['hizmet', 'ticari']);
});

test('a sales representative keeps his latest prices; a corrected name goes to the customer too', () => {
  const { written, labels } = save({
    owner: business({ isletme: false, rol: 'temsilci' }),
    form: {
      musteriAd: ' Ayşe Kaya ',
      cihazId: 'kombi',
      malzemeler: [line('Vana', { stokId: 'vana' }), line('Elle', { birimFiyat: 5 })],
    },
  });
  expect(labels).toEqual(['Müşteri', 'Teklif', 'Satış fiyatı', 'Alış fiyatı']);
  expect(written).toMatchObject({
    'musteriler/ayse': { ad: 'Ayşe Kaya', guncelleme: now },
    'teklifler/new': {
      musteriAd: 'Ayşe Kaya',
      cihazId: 'kombi',
      cihazBaslik: 'kombi',
      malzemeler: [{ birimMaliyet: 60 }, {}],
    },
    'stok/vana': { satisFiyati: 100 },
    'stokFiyatlari/vana': { satisFiyati: 100 },
    'stokMaliyetleri/vana': { alisFiyati: 60 },
  });
});

test('what is missing is said before anything is written', () => {
  const rows: [Partial<QuoteForm>, Fields, string | undefined][] = [
    [{ aciklama: 'Bakım' }, {}, undefined],
    [{ aciklama: 'Bakım', musteriAd: 'Ayşe' }, {}, '1 eksik'],
    [{ aciklama: 'Bakım', musteriAd: 'Ayşe Hanım' }, {}, '1 eksik'],
    [{ aciklama: 'Bakım', musteriAd: 'Tepe' }, { isletme: true }, undefined],
    [{ aciklama: ' ' }, {}, '1 eksik'],
    [{ malzemeler: [line('Vana')], indirim: '100' }, {}, undefined],
    [{ malzemeler: [line('Vana')], indirim: '101' }, {}, 'Düzelt'],
  ];
  for (const [changes, buyer, badge] of rows) {
    const form = { ...newQuoteForm(ayse), ...changes };
    const problem = quoteProblem(form, customer.read('c', buyer, now), quoteFigures(draftOf(form), true));
    expect(problem?.badge, JSON.stringify(changes)).toBe(badge);
  }
});

test('older quotes open with their labour as a line, and the follow-up counts calendar days', () => {
  const old = formOfQuote(stored({ iscilik: 750 }), ayse, false);
  expect(old).toMatchObject({
    followUpDays: 7,
    iscilikKalemleri: [{ kalemId: '', ad: 'İşçilik', birim: 'iş', adet: 1, birimFiyat: 750 }],
  });
});
