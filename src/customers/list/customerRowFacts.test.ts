import { expect, test } from 'vitest';
import { customerFigures } from '#/customers/list/customerFigures';
import { addressFirstPart, customerRowFacts } from '#/customers/list/customerRowFacts';
import { momentAt } from '#/kit/text/calendar';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { type CustomerDeviceRecord, device } from '#/model/device';
import { type JobRecord, job } from '#/model/job';
import { type QuoteRecord, quote } from '#/model/quote';
import { alone, now, owner } from '#/model/samples.test.support';
import { type UserRecord, user } from '#/model/user';

const representative = user.read('ayse', { rol: 'temsilci' }, now);
const noMoney = { jobs: [], sales: [] };
const visit = (zaman: Date, more: Partial<AppointmentRecord> = {}): AppointmentRecord => ({
  ...appointment.read('r', { musteriId: 'm' }, now),
  zaman,
  ...more,
});
const unit = (sonBakim: Date, more: Partial<CustomerDeviceRecord> = {}): CustomerDeviceRecord => ({
  ...device.read('d', { musteriId: 'm', bakimAy: 12 }, now),
  sonBakim,
  ...more,
});
const texts = (
  records: Partial<Parameters<typeof customerFigures>[0]>,
  { business = alone, ...values }: { business?: UserRecord; ad?: string; sonIs?: Date; arsiv?: boolean } = {},
) => {
  const one = { ...customer.read('m', { ad: 'Ada' }, now), ...values };
  const figures = customerFigures(
    { devices: [], appointments: [], receivables: noMoney, business, ...records },
    now,
  );
  return customerRowFacts(one, figures, { now, business }).map((fact) => fact.text.replace('\u00a0', ' '));
};

test('the next visit counts from this morning on; without one, the work that nobody finished', () => {
  const cases: [AppointmentRecord[], string[]][] = [
    [[visit(momentAt(2026, 12, 30, 14, 30))], ['Bugün 14:30']],
    [[visit(momentAt(2026, 12, 30, 9))], ['Bugün 09:00']],
    [[visit(momentAt(2026, 12, 31, 9)), visit(momentAt(2027, 1, 2))], ['Randevu 31 Aralık']],
    [[visit(momentAt(2026, 12, 29, 9))], ['29 Aralık: Başlanmadı']],
    [[visit(momentAt(2026, 12, 29, 9)), visit(momentAt(2027, 1, 2))], ['Randevu 2 Ocak']],
    [[visit(momentAt(2026, 12, 29, 9), { tur: 'gorusme', durum: 'basladi' })], []],
    [[visit(momentAt(2026, 12, 31, 9), { durum: 'iptal' })], []],
  ];
  for (const [appointments, expected] of cases) expect(texts({ appointments })).toEqual(expected);
  const nobodys = { appointments: [visit(momentAt(2026, 12, 29, 9))] };
  expect(texts(nobodys, { business: owner })).toEqual(['29 Aralık: Atanmadı']);
});

test('maintenance is due from a week before, unless the customer was reminded', () => {
  const due = (one: CustomerDeviceRecord) => texts({ devices: [one] }).includes('Bakım geldi');
  expect(due(unit(momentAt(2026, 1, 6, 10)))).toBe(true);
  expect(due(unit(momentAt(2026, 1, 7, 10)))).toBe(false);
  expect(due(unit(momentAt(2025, 1), { bekletBitis: momentAt(2027, 1) }))).toBe(false);
});

test('offices see work and devices, sales representatives their quotes', () => {
  const owed: JobRecord = { ...job.read('j', { musteriId: 'm', iscilik: 1250, odenen: 250 }, now) };
  const offer = (values: Partial<QuoteRecord>): QuoteRecord => ({
    ...quote.read('t', { musteriId: 'm', iscilik: 900 }, now),
    ...values,
  });
  const records = { devices: [unit(now)], receivables: { jobs: [owed], sales: [] } };
  const about = { sonIs: momentAt(2026, 11, 5), ad: ' ', arsiv: true };
  expect(texts(records, about)).toEqual(['Kalan 1.000 ₺', '1 cihaz', 'Son iş 05.11', 'Adı yok', 'Arşivde']);
  const representativeQuotes = [
    offer({}),
    offer({ durum: 'gonderildi' }),
    offer({ durum: 'kabul', odenen: 300 }),
  ];
  expect(texts({ ...records, representativeQuotes }, { business: representative, sonIs: now })).toEqual([
    '2 açık teklif',
    'Kalan 600 ₺',
  ]);
});

test('a row has room for the beginning of an address', () => {
  expect(addressFirstPart('Moda Cad. 4, Kadıköy, İstanbul')).toBe('Moda Cad. 4');
  expect(addressFirstPart(' , Kadıköy')).toBe(', Kadıköy');
});
