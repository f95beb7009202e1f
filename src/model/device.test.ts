import { expect, test } from 'vitest';
import { addDays, momentAt } from '#/kit/text/calendar';
import { customer } from '#/model/customer';
import {
  device,
  deviceChoices,
  deviceLine,
  devicesWithMaintenanceDue,
  isMaintenanceDueSoon,
  nextMaintenanceDate,
} from '#/model/device';
import { type JobChange, lastMaintenanceFromOldJob, newLastMaintenance } from '#/model/deviceMaintenance';
import { job } from '#/model/job';
import { now, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const boiler = (document: Fields, id = 'c1') => device.read(id, { musteriId: 'm1', ...document }, now);

test('a device names itself as people say it', () => {
  const rows: [Fields, string][] = [
    [{ marka: 'Demirdöküm', tur: 'Kombi' }, 'Demirdöküm kombi'],
    [
      { marka: 'Daikin', tur: 'VRF sistem', secenekEtiketi: 'BTU', secenek: '12000' },
      'Daikin VRF sistem · BTU: 12000',
    ],
    [{ meslekAdi: 'Klima', secenekEtiketi: 'BTU', secenek: '12000 BTU' }, 'klima · 12000 BTU'],
    [{}, 'Cihaz'],
  ];
  for (const [document, line] of rows) expect(deviceLine(boiler(document))).toBe(line);
});

test('twins are told apart by their place, then by a number', () => {
  const choices = deviceChoices([
    boiler({ tur: 'Klima', konum: 'Salon' }, 'a'),
    boiler({ tur: 'klima' }, 'b'),
    boiler({ tur: 'Klima' }, 'c'),
    boiler({ tur: 'Kombi', konum: 'Mutfak' }, 'd'),
  ]);
  expect(choices.map(({ label }) => label)).toEqual(['klima · Salon', 'klima', 'klima (2)', 'kombi']);
});

test('maintenance falls due a week ahead, unless it was put off', () => {
  const lastMaintenance = stored(momentAt(2026, 8, 31, 9));
  const one = boiler({ bakimAy: 6, sonBakim: lastMaintenance });
  expect(nextMaintenanceDate(one)).toEqual(momentAt(2027, 2, 28, 9));
  expect(isMaintenanceDueSoon(one, momentAt(2027, 2, 21, 8))).toBe(false);
  expect(isMaintenanceDueSoon(one, momentAt(2027, 2, 21, 9))).toBe(true);

  const late = { bakimAy: 3, sonBakim: lastMaintenance };
  const customers = [customer.read('m1', {}, now), customer.read('m2', { arsiv: true }, now)];
  const due = devicesWithMaintenanceDue(
    [
      boiler({ bakimAy: 3, sonBakim: stored(momentAt(2026, 9, 30)) }, 'later'),
      boiler(late, 'first'),
      boiler({ ...late, bekletBitis: stored(addDays(now, 1)) }, 'put off'),
      boiler({ ...late, bekletBitis: stored(now) }, 'put off until today'),
      boiler({ ...late, bakimAy: 0 }, 'never'),
      boiler({ ...late, musteriId: 'm2' }, 'archived'),
    ],
    customers,
    now,
  );
  // Put off until today, he is called today, late as his device is.
  expect(due.map((found) => found.id)).toEqual(['later', 'put off until today', 'first']);
});

test('the last maintenance follows the jobs', () => {
  const work = (id: string, day: number, islemler = ['Klima bakımı']) =>
    job.read(id, { cihazId: 'c1', islemler, tarih: stored(momentAt(2026, 12, day, 14)) }, now);
  const change = (before: JobChange['before'], after: JobChange['after']) => ({
    deviceId: 'c1',
    before,
    after,
    kinds: ['gaz dolumu'],
  });
  const last = momentAt(2026, 12, 20, 14);
  const history = [work('a', 10), work('b', 20), work('c', 15, ['Arıza']), work('d', 12, ['Gaz dolumu'])];
  const rows: [string, Date | null, JobChange, Fields | null][] = [
    [
      'a first one',
      null,
      change(null, work('n', 5)),
      { sonBakim: momentAt(2026, 12, 5, 14), bekletBitis: null },
    ],
    [
      'a later one',
      last,
      change(null, work('n', 22)),
      { sonBakim: momentAt(2026, 12, 22, 14), bekletBitis: null },
    ],
    ['an earlier one', last, change(null, work('n', 18)), null],
    ['other work', last, change(null, work('n', 22, ['Arıza'])), null],
    [
      'the last one moved back',
      last,
      change(work('b', 20), work('b', 11)),
      { sonBakim: momentAt(2026, 12, 12, 14) },
    ],
    [
      'the last one moved back but still last',
      last,
      change(work('b', 20), work('b', 19)),
      { sonBakim: momentAt(2026, 12, 19, 14), bekletBitis: null },
    ],
    ['the last one cancelled', last, change(work('b', 20), null), { sonBakim: momentAt(2026, 12, 12, 14) }],
    ['an old one cancelled', last, change(work('a', 10), null), null],
  ];
  for (const [what, sonBakim, changed, result] of rows) {
    expect(newLastMaintenance(sonBakim, changed, history), what).toEqual(result);
  }
  expect(newLastMaintenance(last, change(work('b', 20), null), [work('b', 20)])).toEqual({
    sonBakim: null,
  });
  expect(lastMaintenanceFromOldJob(last, change(null, work('n', 18)))).toBe(false);
});
