import { expect, test } from 'vitest';
import { type Visit, visitSteps } from '#/jobs/visit/visitSteps';
import { appointment } from '#/model/appointment';
import { contract } from '#/model/contract';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import { readUserProfile, user } from '#/model/user';
import type { Fields } from '#/model/writes';

const now = new Date('2026-03-10T09:00:00+03:00');
const storedNow = { toDate: () => now };
const team = readUserProfile('patron', { isletme: true, ekip: { hasan: { departmanlar: ['usta'] } } });
const alone = readUserProfile('tek', {});
const visit = (business: Visit['business'], fields: Fields, more: Partial<Visit> = {}): Visit => ({
  appointment: appointment.read('r', fields, now),
  person: business,
  business,
  ...more,
});
const aJob = (fields: Fields) => ({ job: job.read('i', { iscilik: 1500, ...fields }, now) });
const aSale = (fields: Fields) => ({
  quote: quote.read('t', { durum: 'kabul', iscilik: 900, ...fields }, now),
});

/** "Yola çık: simdi" for each step that isn't behind; what can be done stands in brackets. */
const ahead = (one: Visit) =>
  visitSteps(one)
    .filter(({ state }) => state !== 'tamam')
    .map(({ title, state, actions = [] }) => `${title}: ${state}${actions.length ? ` [${actions}]` : ''}`);

test.each<[string, Visit, string[]]>([
  [
    'alone, waiting',
    visit(alone, {}),
    [
      'Yola çık: simdi [setOut,startAtOnce]',
      'İşe başla: sirada',
      'İşi bitir: sirada [finishAtOnce]',
      'Ödeme al: sirada',
      'Servis formu: sirada',
      'İşi kapat: sirada',
    ],
  ],
  [
    'a sale without a technician',
    visit(team, { teklifId: 't' }, aSale({})),
    [
      'Ustaya ver: simdi',
      'Yola çık: sirada',
      'İşe başla: sirada',
      'İşi bitir: sirada [finishSoldWork]',
      'Son kontrol: sirada',
      'Ödeme al: sirada [takeSalePayment,openSale]',
    ],
  ],
  [
    'a paid sale, on the way',
    visit(
      team,
      { teklifId: 't', atananUid: 'hasan', durum: 'yolda', yolaCikis: storedNow },
      aSale({ odenen: 900 }),
    ),
    ['İşe başla: simdi', 'İşi bitir: sirada', 'Son kontrol: sirada'],
  ],
  [
    'finished by somebody who has left since',
    visit(team, { atananUid: 'eski', durum: 'tamam', kontrol: 'bekliyor' }),
    ['Son kontrol: simdi [check]', 'Ödeme al: sirada', 'Servis formu: sirada', 'İşi kapat: sirada'],
  ],
  [
    'a survey',
    visit(team, { tur: 'kesif', atananUid: 'hasan', durum: 'tamam' }),
    ['Ödeme al: sirada', 'Servis formu: sirada', 'İşi kapat: sirada'],
  ],
  [
    'a survey that is charged',
    visit(team, { tur: 'kesif', atananUid: 'hasan', durum: 'tamam', isId: 'i' }, aJob({ formNo: 4 })),
    ['Son kontrol: simdi [check]', 'Ödeme al: simdi [takePayment]', 'İşi kapat: simdi [close]'],
  ],
  [
    'a survey that was sent back',
    visit(team, { tur: 'kesif', atananUid: 'hasan', durum: 'tamam', kontrol: 'eksik' }),
    ['Son kontrol: simdi [lookAtMissing]', 'Ödeme al: sirada', 'Servis formu: sirada', 'İşi kapat: sirada'],
  ],
  [
    'written by the office',
    visit(team, { atananUid: 'hasan', durum: 'tamam', kontrol: 'tamam' }, aJob({ formNo: 4 })),
    ['Ödeme al: simdi [takePayment]', 'İşi kapat: simdi [close]'],
  ],
])('%s', (_, one, steps) => {
  expect(ahead(one)).toEqual(steps);
});

const staff = (...departmanlar: string[]) =>
  user.read('ada', { rol: 'calisan', isletmeUid: 'patron', departmanlar }, now);
const done = { durum: 'tamam', isId: 'i' };
test.each<[string, Visit, string]>([
  ['alone, at work', visit(alone, { durum: 'basladi' }), 'finish'],
  ['alone, written', visit(alone, done, aJob({ formNo: 3 })), 'takePayment openForm close'],
  ['paid', visit(alone, done, aJob({ formNo: 3, odenen: 1500 })), 'openForm close'],
  ['without a price', visit(alone, done, aJob({ iscilik: 0 })), 'writeMissingAmount makeForm close'],
  ['signed without a price', visit(alone, done, aJob({ iscilik: 0, imza: 'png' })), 'makeForm close'],
  ['cancelled', visit(alone, done, aJob({ iptal: true, odenen: 100 })), 'close'],
  [
    'closed with a debt',
    visit(alone, { ...done, kapanis: storedNow }, aJob({ formNo: 3 })),
    'takeRest openForm reopen',
  ],
  ['done by whoever opens it', visit(team, {}), 'finishAtOnce'],
  [
    'a survey made by an engineer',
    visit(team, { tur: 'kesif' }, { person: staff('muhendis') }),
    'finishAtOnce',
  ],
  ['waiting, seen by the office', visit(team, {}, { person: staff('ofis') }), ''],
  ['given to a technician', visit(team, { atananUid: 'hasan' }), ''],
  [
    'written by who did it: what he owes is known',
    visit(team, done, aJob({ formNo: 3 })),
    'check takePayment openForm close',
  ],
  ['done by the team', visit(team, { durum: 'tamam', kontrol: 'tamam' }), 'writeAmount lookAtWork'],
  [
    'free after all',
    visit(team, { durum: 'tamam', kontrol: 'tamam', tutar: 'yok' }),
    'writeAmount lookAtWork',
  ],
  [
    'seen by the accountant',
    visit(team, { durum: 'tamam', kontrol: 'tamam' }, { person: staff('muhasebe') }),
    'writeAmount lookAtWork',
  ],
  [
    'seen by a salesperson',
    visit(team, { durum: 'tamam', kontrol: 'tamam' }, { person: staff('satis') }),
    '',
  ],
  ['written, while its record is on the way', visit(team, { ...done, kontrol: 'tamam' }), ''],
  [
    'sold work, paid on its sale',
    visit(team, { durum: 'tamam', kontrol: 'tamam', teklifId: 't' }, aSale({})),
    'lookAtWork takeSalePayment openSale',
  ],
])('what can be done: %s', (_, one, actions) => {
  expect(visitSteps(one).flatMap((step) => step.actions ?? [])).toEqual(actions.split(' ').filter(Boolean));
});

test.each<[string, Fields, Fields, string]>([
  ['paid by the year', {}, { ucret: 6000 }, 'Usta bitirdi · dönem ücretine dahil, ek iş varsa tutarını yaz'],
  [
    'ended since',
    {},
    { ucret: 6000, durum: 'bitti' },
    'Usta bitirdi · dönem ücretine dahil, ek iş varsa tutarını yaz',
  ],
  ['nothing is charged', { tutar: 'yok' }, { ucret: 6000 }, 'Usta bitirdi · müşteriden tutar alınmıyor'],
  [
    'paid by the visit',
    {},
    { ucret: 500, ucretTuru: 'ziyaret' },
    'Usta bitirdi · müşteriden alınacak tutarı yaz',
  ],
])("a contract's visit, %s", (_, fields, agreed, text) => {
  const one = visit(
    team,
    { durum: 'tamam', atananUid: 'hasan', ...fields },
    { contract: contract.read('s', agreed, now) },
  );
  const finish = visitSteps(one).find(({ title }) => title === 'İşi bitir')!;
  expect([finish.detail, finish.actions]).toEqual([text, ['writeAmount']]);
});

const closed = { durum: 'tamam', kapanis: storedNow };
test.each<[Fields, Fields, string]>([
  [{ durum: 'tamam' }, { odenen: 500 }, 'Alınan 500 ₺ · kalan 1.000 ₺'],
  [closed, { odenen: 500 }, 'Alınan 500 ₺ · 1.000 ₺ borç olarak kaldı'],
  [closed, { odenen: 1500 }, 'Tamamı alındı · 1.500 ₺'],
  [{ durum: 'tamam' }, { iscilik: 0 }, 'Müşteri tutarı yazılmadı'],
  [closed, { iscilik: 0 }, 'Ücret yazılmadan kapatıldı'],
  [closed, { iptal: true }, 'İş kaydı iptal edildi; ödeme alınmaz.'],
  [closed, { iptal: true, odenen: 500 }, 'İş kaydı iptal edildi · alınan 500 ₺'],
])('payment of %o with %o: %s', (fields, jobFields, text) => {
  const one = visit(alone, fields, aJob(jobFields));
  const payment = visitSteps(one).find(({ title }) => title === 'Ödeme al')!;
  expect(payment.detail.replaceAll('\u00a0', ' ')).toBe(text);
});

test('what the final check found missing stands there until it is mended', () => {
  const eksikler = [{ metin: 'Kelepçe' }, { metin: 'Kapak', kapandi: true }, { metin: 'Fotoğraf' }];
  const steps = (kontrol: string) =>
    visitSteps(visit(team, { atananUid: 'hasan', durum: 'tamam', kontrol, eksikler }));
  const check = (kontrol: string) => steps(kontrol).find(({ title }) => title === 'Son kontrol')!.detail;
  expect(check('eksik')).toBe('Eksik var · ustada\nKelepçe\nFotoğraf');
  expect(check('tamam')).toBe('Teslim onaylandı');
});
