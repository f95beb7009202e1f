import { expect, test } from 'vitest';
import { deliverySlip } from '#/field/workshop/deliverySlip';
import { deviceFields, intakeForm, intakeFromForm, intakeProblem } from '#/field/workshop/intakeForm';
import { intakeFacts, intakeReadyMessage, intakeRowDetail } from '#/field/workshop/intakeTexts';
import { momentAt } from '#/kit/text/calendar';
import { device } from '#/model/device';
import { stored } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import { workshopIntake } from '#/model/workshopIntake';
import { readPages } from '#e2e/documents/readPages';

const now = new Date('2026-12-30T07:05:00Z');
const team = readUserProfile('b', { isletme: true, firmaAdi: 'Poyraz Klima' });
const intake = (fields: object = {}) =>
  workshopIntake.read(
    'k3v9x2mqp0a7bcd',
    {
      no: 7,
      musteriAd: 'Ece Öz',
      musteriTel: '05321112233',
      tur: 'kombi kartı',
      marka: 'Demirdöküm',
      sikayet: 'Ateşlemiyor',
      teslimEden: 'Can Öz',
      teslimAlan: 'Hasan Çelik',
      tarih: stored(now),
      ...fields,
    },
    now,
  );
const png =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR4nGNgYGD4DwABBAEAX+XDSwAAAABJRU5ErkJggg==';

test('the form begins with the device that the visit is about, and wants what the paper has to say', () => {
  const kombi = device.read('d', { tur: '', meslekAdi: 'Kombi', marka: 'Vaillant', seriNo: 'S1' }, now);
  const origin = { customer: { id: 'm', ad: 'Ece Öz', tel: '' }, deviceId: 'd', appointmentId: 'r' };
  const form = intakeForm(origin, [kombi], 'Hasan');
  expect(form).toMatchObject({
    cihazId: 'd',
    tur: 'kombi',
    marka: 'Vaillant',
    seriNo: 'S1',
    teslimEden: 'Ece Öz',
  });
  expect(intakeProblem(form, origin)).toBe(
    'Belgede bulunması gereken: müşterinin şikâyeti. Marka bilinmiyorsa "markasız" yaz.',
  );
  const other = { ...form, ...deviceFields(undefined) };
  expect(intakeProblem(other, origin)).toMatch(
    /^Belgede bulunması gereken: cihazın türü, markası, müşterinin/,
  );

  const typed = { ...form, sikayet: ' Su akıtıyor ' };
  expect(intakeProblem(typed, origin)).toBeNull();
  const taken = intakeFromForm(typed, origin, { id: 'x', no: 0, tarih: now });
  expect(taken).toMatchObject({ musteriId: 'm', randevuId: 'r', sikayet: 'Su akıtıyor', durum: 'atolyede' });

  // A technician sees no devices, only what the visit calls this one.
  const ofVisit = { ...origin, deviceTitle: 'Vaillant kombi', complaint: 'Su akıtıyor' };
  const unseen = intakeForm(ofVisit, [], 'Hasan');
  expect(intakeProblem(unseen, ofVisit)).toBeNull();
  expect(intakeProblem({ ...unseen, tur: 'matkap' }, ofVisit)).toMatch(/: markası\./);
  const unnamed = { ...origin, deviceTitle: '' };
  expect(intakeProblem(intakeForm(unnamed, [], 'Hasan'), unnamed)).toMatch(/: cihazın türü, markası,/);
});

test('each state of a device has its own date in the book', () => {
  const dates = { hazirTarihi: stored(now), iadeTarihi: stored(now) };
  const start = 'AT-0007 · alındı 30 Aralık';
  expect(intakeRowDetail(intake(dates), team, now)).toBe(`${start} · Ateşlemiyor`);
  expect(intakeRowDetail(intake({ ...dates, durum: 'hazir', sikayet: '' }), team, now)).toBe(
    `${start} · hazır 30 Aralık`,
  );
  expect(intakeRowDetail(intake({ ...dates, durum: 'iade' }), team, now)).toBe(
    `${start} · verildi 30 Aralık · Ateşlemiyor`,
  );
  expect(intakeRowDetail(intake(dates), team, momentAt(2027, 1))).toMatch('alındı 30 Aralık 2026');
  expect(intakeFacts(intake({ ...dates, durum: 'hazir', no: 0 }), team)).toEqual([
    'Numara bekliyor · 30.12.2026 10:05',
    'Şikâyet: Ateşlemiyor',
    'Teslim alan: Hasan Çelik',
    'Hazır: 30.12.2026 10:05 · teslim bekliyor',
  ]);
});

test('the customer is told which paper to bring', () => {
  const rest = 'cihazınızın onarımı tamamlandı; teslim almaya hazır.';
  const text = intakeReadyMessage(intake(), team);
  expect(text).toContain(
    `Merhaba,\nAT-0007 numaralı teslim belgesiyle aldığımız kombi kartı Demirdöküm ${rest}`,
  );
  expect(text).toMatch(/yeterli\.\n\nSaygılarımızla,\nPoyraz Klima$/);
  for (const [fields, device] of [
    [{ tur: '', marka: '' }, ''],
    [{ tur: 'Duvar tipi klima' }, 'duvar tipi klima Demirdöküm '],
    [{ tur: 'Samsung klima · 18.000 BTU', marka: '' }, 'Samsung klima 18.000 BTU '],
  ] as const) {
    expect(intakeReadyMessage(intake(fields), team)).toContain(`aldığımız ${device}${rest}`);
  }
});

test('a document without its number can be looked at, not sent', () => {
  const waiting = deliverySlip(intake({ no: 0 }), team);
  expect(waiting).toMatchObject({
    title: 'Teslim belgesi Numara bekliyor',
    fileName: 'teslim-AT-K3V9X2.pdf',
    notice: expect.stringMatching(/^Numara bağlanınca verilir/),
  });
  // Who works alone counts on his phone: nothing more will come.
  expect(deliverySlip(intake({ no: 0 }), readUserProfile('b', {}))).not.toHaveProperty('notice');
  expect(deliverySlip(intake({ durum: 'iade' }), team).message).toBe(
    'Merhaba, kombi kartı Demirdöküm cihazınızı teslim ettik. Teslim belgeniz ektedir (AT-0007).',
  );
});

test('the delivery document tells what came in, and who took it back', async () => {
  const read = async (fields: object) => readPages(await deliverySlip(intake(fields), team).build());
  const [first = [], ...more] = await read({ musteriTel: '' });
  expect(more).toEqual([]);
  expect(first).toEqual(
    expect.arrayContaining([
      'No: AT-0007',
      'Müşteri | Ece Öz',
      'Cihaz | kombi kartı · Demirdöküm',
      'Şikâyet ve talep | Ateşlemiyor',
      'Can Öz | Hasan Çelik',
    ]),
  );
  expect(first.join('\n')).not.toMatch(/Telefon|Seri no|Birlikte|GERİ/);

  const returned = { durum: 'iade', iadeTarihi: stored(now), iadeAlan: 'Ali Öz', iadeEden: 'Nermin' };
  const [signed = []] = await read({ ...returned, iadeImza: png });
  expect(signed).toContain('Ali Öz | Nermin');
  expect(signed).toContain('İmza · 30.12.2026 10:05 | İmza');
  const [damaged = []] = await read({ ...returned, iadeImza: 'bozuk' });
  expect(damaged.filter((line) => line === 'İmza | İmza')).toHaveLength(2);
});
