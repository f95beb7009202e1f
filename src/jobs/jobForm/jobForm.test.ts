import { expect, test } from 'vitest';
import { paidAmount } from '#/cash/payment/paymentOutcome';
import { amountQuestion } from '#/jobs/jobForm/amountQuestion';
import {
  isSameJobForm,
  type JobForm,
  jobFormProblem,
  jobFormTotal,
  type OpenedJobForm,
  openingJobForm,
  rebasedJobForm,
} from '#/jobs/jobForm/jobForm';
import { jobFromForm } from '#/jobs/jobForm/jobFromForm';
import { withMoreWork, withQuote, withSale, withVisitFee, withWarranty } from '#/jobs/jobForm/prefill';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { appointment } from '#/model/appointment';
import { contract } from '#/model/contract';
import { device } from '#/model/device';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import { now, plain, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const vocabulary = { workKinds: ['Bakım', 'Montaj', 'Arıza'], maintenanceWorkKinds: ['gaz dolumu'] };
const open = (opened: Partial<OpenedJobForm> = {}, isTeam = false) =>
  openingJobForm({ customerId: 'ece', ...opened }, vocabulary, isTeam, now);
const visit = (fields: Fields) => appointment.read('r', { musteriId: 'ece', ...fields }, now);
const filled = (changes: Partial<JobForm>): JobForm => ({ ...open(), kinds: ['Bakım'], ...changes });
const filters = {
  stokId: null,
  ad: 'Filtre',
  miktar: 2,
  birim: 'adet',
  birimFiyat: 250,
  birimMaliyet: 0,
};

test.each<[string, Fields, Partial<JobForm>]>([
  [
    'a survey',
    { tur: 'kesif', aciklama: 'BAKIM, Filtre değişimi, Teklif T-0012-R1' },
    { kinds: ['Bakım'], otherWork: 'Filtre değişimi', ariza: '' },
  ],
  [
    'what the customer said',
    { aciklama: 'bakım, gaz dolumu, su akıtıyor, ses yapıyor' },
    { kinds: ['Bakım'], otherWork: 'gaz dolumu', ariza: 'su akıtıyor, ses yapıyor' },
  ],
  [
    'work that no trade lists',
    { aciklama: 'Yıllık bakım\nGENLEŞME TANKI DEĞİŞİMİ, gaz kaçağı testi' },
    { otherWork: 'Yıllık bakım, GENLEŞME TANKI DEĞİŞİMİ, gaz kaçağı testi', ariza: '' },
  ],
  [
    'who complains says what happens',
    { aciklama: 'basınç ayarı bozuk, kart değişimi istiyor, Klima su akıtıyor drenaj temizliği' },
    { otherWork: '', ariza: 'basınç ayarı bozuk, kart değişimi istiyor, Klima su akıtıyor drenaj temizliği' },
  ],
])('a visit fills the form: %s', (_, fields, expected) => {
  expect(open({ appointment: visit({ cihazId: 'c', ...fields }) })).toMatchObject({
    ...expected,
    cihazId: 'c',
  });
});

test.each<[string, Fields, string]>([
  ['planned for today', { durum: 'tamam', baslama: '2026-12-29T13:00Z', zaman: '2026-12-30T06:00Z' }, '29'],
  ['never begun', { durum: 'tamam', zaman: '2026-12-28T13:30Z' }, '28'],
  ['done before its day', { durum: 'tamam', zaman: '2026-12-31T06:00Z' }, '30'],
  ['that its technician finishes now', { durum: 'basladi', baslama: '2026-12-29T13:00Z' }, '30'],
])('a job is dated by the work, not by who writes it later: a visit %s', (_, fields, day) => {
  const { durum, ...dates } = fields;
  const times = Object.entries(dates).map(([key, date]) => [key, stored(date as string)]);
  const { tarih } = open({ appointment: visit({ durum, ...Object.fromEntries(times) }) }, true);
  expect(formatDateDdMmYyyy(tarih)).toBe(`${day}.12.2026`);
});

test('money is asked for where the work is done, and later in a team', () => {
  expect(open().payment.choice).toBe('Tamamı alındı');
  expect(open({}, true).payment.choice).toBe('Sonra alınacak');
});

const offer = (fields: Fields) =>
  quote.read('q', { no: 12, iscilik: 1000, malzemeler: [filters], ...fields }, now);
test.each<[string, Fields, iscilik: string, total: number, not: string]>([
  ['without a discount', {}, '1.000', 1500, 'Teklif T-0012'],
  ['with a discount', { indirim: 200 }, '800', 1300, 'Teklif T-0012 (200 ₺ indirim işçilikten düşüldü)'],
  [
    'with more discount than labour',
    { indirim: 1100 },
    '',
    400,
    'Teklif T-0012 (1.100 ₺ indirim işçilikten düşüldü)',
  ],
  ['for nothing', { indirim: 2000 }, '', 0, 'Teklif T-0012 (2.000 ₺ indirim işçilikten düşüldü)'],
])('the customer pays what was quoted %s', (_, fields, iscilik, total, not) => {
  const form = withQuote(open(), offer(fields));
  expect(form.iscilik).toBe(iscilik);
  expect(jobFormTotal(form)).toBe(total);
  expect(plain(form.not)).toBe(not);
});

test('what was typed before the quote arrived stays', () => {
  const form = withQuote(filled({ iscilik: '900', not: 'Vana değişti' }), offer({ indirim: 200 }));
  expect(form).toMatchObject({ iscilik: '900', not: 'Vana değişti\nTeklif T-0012' });
});

test('who was sold something at home isn’t asked to pay on the day it is brought', () => {
  const choiceFor = (fields: Fields) =>
    withQuote(open(), offer({ durum: 'kabul', ...fields })).payment.choice;
  expect(choiceFor({ isyeriDisi: true })).toBe('Sonra alınacak');
  expect(choiceFor({})).toBe('Tamamı alındı');
});

test('sold work takes no money: it is taken on the sale', () => {
  const paid = filled({ iscilik: '900', odemeGunu: now, payment: { ...open().payment, amountText: '5' } });
  const form = withSale(paid);
  expect(form.odemeGunu).toBeNull();
  expect([paid, form].map(({ payment }) => paidAmount(payment, { total: 900, most: 900 }))).toEqual([900, 0]);
});

test('a contract’s fee is asked once, and only where each visit has one', () => {
  const yearly = contract.read('s', { ad: 'Yıllık bakım', ucretTuru: 'donemsel', ucret: 600 }, now);
  expect(withVisitFee(open(), yearly)).toEqual(open());
  const byVisit = { ...yearly, ucretTuru: 'ziyaret' as const };
  const form = withVisitFee(open(), byVisit);
  expect(form).toMatchObject({
    iscilik: '600',
    not: 'Bakım sözleşmesi · Yıllık bakım · ziyaret başı ücret',
  });
  expect(withVisitFee(form, byVisit)).toEqual(form);
  expect(withVisitFee(open(), { ...byVisit, durum: 'iptal' })).toEqual(open());
});

test('what was agreed to on the visit is owed beside what it was made for', () => {
  const fee = { ad: 'Yıllık bakım', ucretTuru: 'ziyaret', ucret: 900 };
  const repair = offer({ iscilik: 3100, indirim: 200, aciklama: 'Genleşme tankı' });
  const planned = open({ appointment: visit({ aciklama: 'gaz dolumu, su akıtıyor', verilenTeklifId: 'q' }) });
  const form = withMoreWork(withVisitFee(planned, contract.read('s', fee, now)), repair);
  expect(form).toMatchObject({
    otherWork: 'gaz dolumu, Genleşme tankı',
    ariza: 'su akıtıyor',
    iscilik: '3.800',
    malzemeler: [filters],
  });
  expect(plain(form.not)).toBe(
    'Bakım sözleşmesi · Yıllık bakım · ziyaret başı ücret\nTeklif T-0012 (200 ₺ indirim işçilikten düşüldü)',
  );
  expect(withMoreWork(planned, repair).iscilik).toBe('2.900');
  expect(withMoreWork({ ...planned, iscilik: '700' }, repair).iscilik).toBe('3.600');
});

test('only an offered warranty is remembered', () => {
  expect(withWarranty(open(), 12).garantiAy).toBe(12);
  expect(withWarranty(open(), 18).garantiAy).toBe(0);
});

test.each<[string, Partial<JobForm>, string[]]>([
  ['nothing costs anything', { malzemeler: [] }, ['Tutar yok mu?', 'Tutar yok mu?']],
  ['the labour was left out', {}, ['İşçilik yok mu?', '']],
  ['the labour is for nothing', { iscilik: '0' }, ['', '']],
  ['the customer pays for the goods', { payment: open().payment }, ['', '']],
])('who did the work himself, and who writes what another did, is asked: %s', (_, changes, titles) => {
  const form = filled({ malzemeler: [filters], payment: open({}, true).payment, ...changes });
  expect([true, false].map((isSelfDone) => amountQuestion(form, isSelfDone)?.title ?? '')).toEqual(titles);
});

const partly = (amountText: string) => ({
  payment: { ...open().payment, choice: 'Bir kısmı alındı' as const, amountText },
});
test.each<[string, Partial<JobForm>, string | undefined]>([
  ['nothing done', { kinds: [], otherWork: ' , ' }, 'Yapılan işi seç ya da not yaz.'],
  ['only a note', { kinds: [], not: 'Bakıldı' }, undefined],
  [
    'a discount on goods that are gone',
    { iscilik: '', malzemeler: [{ ...filters, miktar: 1, birimFiyat: -200 }] },
    "Toplam 0 ₺'dan az; indirim satırını düzelt.",
  ],
  ['no part', partly(''), 'Alınan tutarı yaz.'],
  ['too large a part', partly('2.500'), 'Toplamdan (2.000 ₺) fazla olamaz.'],
  ['all as a part', partly('2.000'), undefined],
  [
    'somebody’s terminal',
    { payment: { ...open().payment, method: 'Toptancı POS' } },
    'Kart hangi toptancının cihazından çekildi? Toptancıyı seç.',
  ],
])('before saving: %s', (_, changes, problem) => {
  const form = filled({ iscilik: '1.500', malzemeler: [filters], ...changes });
  const found = jobFormProblem(form, true);
  expect(found && plain(found.amountError ?? found.text)).toBe(problem ?? null);
});

test('a job that is changed keeps what the form doesn’t show', () => {
  const before = job.read(
    'i',
    {
      musteriId: 'ece',
      cihazId: 'c',
      cihazBaslik: 'Demirdöküm kombi',
      islemler: ['Arıza', 'Conta değişimi'],
      garantiAy: 18,
      odenen: 300,
      iscilik: 1500,
      formNo: 7,
      randevuId: 'r',
      imzaAd: 'Ece',
    },
    now,
  );
  const opened = { customerId: 'ece', job: before };
  const form = open(opened);
  expect(form).toMatchObject({ kinds: ['Arıza'], otherWork: 'Conta değişimi', iscilik: '1.500' });
  // Who keeps the books sees no devices.
  expect(jobFromForm({ id: 'i', form, opened, devices: [], formNo: null })).toEqual(before);
});

test('a new job takes along what the visit knows', () => {
  const photos = ['1', '2', '3', '4', '5'].map((id) => ({ id, yol: id, tur: 'sonra' }));
  const opened = {
    customerId: 'ece',
    appointment: visit({ cihazId: 'c', fotolar: photos, atananAd: 'Hasan Çelik' }),
  };
  const boiler = device.read('c', { marka: 'Demirdöküm', tur: 'Kombi', konum: 'Daire 9' }, now);
  const form = {
    ...open(opened),
    kinds: ['Bakım'],
    otherWork: 'Filtre, Bakım, ',
    iscilik: '1.500',
    odemeGunu: now,
  };
  const written = jobFromForm({ id: 'n', form, opened, devices: [boiler], formNo: 3 });
  expect(written).toMatchObject({
    id: 'n',
    musteriId: 'ece',
    randevuId: 'r',
    yapan: 'Hasan Çelik',
    cihazBaslik: 'Demirdöküm kombi · Daire 9',
    islemler: ['Bakım', 'Filtre'],
    iscilik: 1500,
    odenen: 0,
    formNo: 3,
    odemeGunu: null,
  });
  expect(written.fotolar.map(({ id }) => id)).toEqual(['1', '2', '3', '4']);
});

test('how money comes in is no change; a "|" in a note is one', () => {
  const form = filled({});
  expect(isSameJobForm({ ...form, payment: { ...form.payment, method: 'Kart' } }, form)).toBe(true);
  expect(isSameJobForm({ ...form, not: '|' }, form)).toBe(false);
});

test('two who change one job keep each other’s changes', () => {
  const written = (fields: Fields) =>
    open({ job: job.read('i', { islemler: ['Bakım', 'Filtre'], iscilik: 900, ...fields }, now) });
  const [first, latest] = [written({}), written({ not: 'Anahtar kapıcıda', islemler: ['Montaj'] })];
  expect(rebasedJobForm({ ...first, iscilik: '1.200' }, first, latest)).toEqual({
    ...latest,
    iscilik: '1.200',
  });
  const work = { kinds: ['Bakım', 'Arıza'], otherWork: 'Filtre' };
  expect(rebasedJobForm({ ...first, ...work }, first, latest)).toEqual({ ...latest, ...work });

  const [sensor, filter] = [{ ad: 'Sensör' }, { ad: 'Filtre' }];
  const [atDesk, onPhone] = [written({ malzemeler: [sensor] }), written({ malzemeler: [filter] })];
  const names = rebasedJobForm(atDesk, first, onPhone).malzemeler.map(({ ad }) => ad);
  expect(names).toEqual(['Sensör', 'Filtre']);

  // Each has laid some of the same cable. It goes on counting apart when the job changes once more.
  const metresOf = (...lengths: number[]) =>
    written({ malzemeler: lengths.map((miktar) => ({ ad: 'Kablo', miktar, birimFiyat: 40 })) });
  const [begun, mine, theirs] = [metresOf(5), metresOf(5, 20), metresOf(5, 100)];
  const both = rebasedJobForm(mine, begun, theirs);
  expect(both).toEqual(metresOf(5, 100, 20));
  expect(rebasedJobForm(both, theirs, metresOf(5, 90))).toEqual(metresOf(5, 90, 20));
  expect(rebasedJobForm(mine, begun, mine)).toEqual(mine);
});
