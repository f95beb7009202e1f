import { expect, test } from 'vitest';
import {
  type DeviceForm,
  deviceEdits,
  deviceFromForm,
  formOfDevice,
  formOfNewDevice,
  hasTwin,
} from '#/customers/device/deviceForm';
import { deviceFactsLine, deviceMaintenanceStatus } from '#/customers/device/deviceTexts';
import { addDays } from '#/kit/text/calendar';
import { type CustomerDeviceRecord, device } from '#/model/device';
import { type ProfessionRecord, profession } from '#/model/profession';
import { now } from '#/model/samples.test.support';

const boilers: ProfessionRecord = profession.read(
  'kombi',
  { ad: 'Kombi', turler: ['Kombi', 'Kazan'], markalar: ['Baymak', 'Diğer'], bakimAy: 12 },
  now,
);
const stored = (values: Partial<CustomerDeviceRecord>): CustomerDeviceRecord => ({
  ...device.read('d1', { musteriId: 'm', meslekId: 'kombi', meslekAdi: 'Kombi' }, now),
  ...values,
});
const around = { id: 'd1', customerId: 'm', profession: boilers, now };

test('a new device starts from its trade', () => {
  const form = formOfNewDevice(boilers, now);
  expect(deviceFromForm(form, { ...around, stored: undefined })).toMatchObject({
    meslekAdi: 'Kombi',
    tur: 'Kombi',
    marka: '',
    bakimAy: 12,
    sonBakim: now,
  });
  const byHand = { ...formOfNewDevice(undefined, now), tur: ' Jeneratör ', marka: 'Aksa' };
  expect(byHand).toMatchObject({ writesKind: true, writesBrand: true });
  const saved = deviceFromForm(byHand, { ...around, profession: undefined, stored: undefined });
  expect(saved).toMatchObject({ meslekId: '', meslekAdi: '', tur: 'Jeneratör', marka: 'Aksa' });
});

test('an edit that touches nothing loses nothing, whatever the lists offer by now', () => {
  for (const [values, writesKind, writesBrand] of [
    [{ tur: 'Kombi', marka: 'Baymak' }, false, false],
    [{ tur: 'Şofben', marka: 'Eski Marka' }, true, true],
    [{ tur: 'Kombi', marka: 'Diğer', secenek: '24 kW', bakimAy: 1 }, false, true],
    [{ kaynakRandevuId: 'r1', bekletBitis: now, sonBakim: now }, false, false],
  ] as const) {
    const before = stored({ sonBakim: now, ...values });
    const form = formOfDevice(before, boilers);
    expect(form).toMatchObject({ writesKind, writesBrand });
    expect(deviceFromForm(form, { ...around, stored: before })).toEqual(before);
  }
  // The trades couldn't be read: the device keeps its own.
  const before = stored({ sonBakim: now, tur: 'Kombi', secenekEtiketi: 'Güç' });
  const unread = { ...around, profession: undefined, stored: before };
  expect(deviceFromForm(formOfDevice(before, undefined), unread)).toEqual(before);
});

test('an edit writes what was changed, and a kind never without its trade', () => {
  const before = stored({ sonBakim: null, tur: 'Kombi', marka: 'Baymak', meslekId: '', meslekAdi: '' });
  const edits = (values: Partial<DeviceForm>) => {
    const form = { ...formOfDevice(before, boilers), ...values };
    return deviceEdits(deviceFromForm(form, { ...around, stored: before }), before, boilers);
  };
  expect(edits({})).toEqual({});
  expect(edits({ seriNo: ' 42 ' })).toEqual({ seriNo: '42' });
  expect(edits({ sonBakim: addDays(now, -3) })).toEqual({ sonBakim: addDays(now, -3) });
  expect(edits({ tur: 'Kazan' })).toEqual({
    meslekId: 'kombi',
    meslekAdi: 'Kombi',
    secenekEtiketi: '',
    tur: 'Kazan',
    marka: 'Baymak',
    secenek: '',
  });
});

test('devices that read the same are twins, a different model or not', () => {
  const first = stored({ id: 'a', tur: 'Kombi', marka: 'BAYMAK', model: 'X' });
  const twin = stored({ id: 'b', tur: 'Kombi', marka: 'Baymak', model: 'Y' });
  expect(hasTwin(twin, [first, twin])).toBe(true);
  expect(hasTwin(twin, [twin, { ...first, musteriId: 'other' }])).toBe(false);
});

test('the mark tells how far the next maintenance is', () => {
  const dueIn = (days: number, more: Partial<CustomerDeviceRecord> = {}) => {
    const sonBakim = addDays(now, days - 365);
    const { text, tone } = deviceMaintenanceStatus(stored({ bakimAy: 12, sonBakim, ...more }), now);
    return `${text} ${tone}`;
  };
  expect([-3, 0, 1, 2, 30, 31, 200].map((days) => dueIn(days))).toEqual([
    'Bakım 3 gün geçti uyari',
    'Bakım bugün uyari',
    'Bakım yarın uyari',
    'Bakım 2 gün sonra uyari',
    'Bakım 30 gün sonra uyari',
    'Bakım 30.01 tamam',
    'Bakım 18.07.2027 tamam',
  ]);
  expect(dueIn(-3, { bekletBitis: addDays(now, 7) })).toBe('Hatırlatıldı sonuk');
  expect(dueIn(-3, { bakimAy: 0 })).toBe('Bakım takibi yok sonuk');
  const facts = { konum: 'Mutfak', model: 'X', bakimAy: 12, firmaGarantiBitis: now };
  expect(deviceFactsLine(stored(facts))).toBe(
    'Mutfak · model X · bakım 1 yılda bir · firma garantisi 30 Aralık 2026',
  );
});
