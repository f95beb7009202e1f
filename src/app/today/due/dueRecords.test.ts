/*
 * Runs dueRecords over small lists in which nearly every record stands for one reason to be shown
 * or left out, then compares the ids that remain and the money owed.
 */
import { expect, test } from 'vitest';
import { dueRecords, moneyDue } from '#/app/today/due/dueRecords';
import { customer } from '#/model/customer';
import { device } from '#/model/device';
import { job } from '#/model/job';
import { now } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const at = (day: string) => ({ toDate: () => new Date(`${day}T10:00:00+03:00`) });
const customers = [customer.read('demir', {}, now), customer.read('eski', { arsiv: true }, now)];
/**
 * Each job owes 900 from 30 December 2026, the day of the test, unless the given fields say
 * otherwise.
 */
const owed = (id: string, fields: Fields) =>
  job.read(id, { musteriId: 'demir', iscilik: 900, odemeGunu: at('2026-12-30'), ...fields }, now);

test('everybody whose time has come stands with his card, the nearest day first', () => {
  // With twelve months between services, 'soon' is due on 5 January 2027 and already counts, while
  // 'later' is due in June 2027 and doesn't. 'put off' is long overdue but held back until 13
  // January.
  const device1 = { musteriId: 'demir', bakimAy: 12 };
  const due = dueRecords(
    {
      customers,
      devices: [
        device.read('soon', { ...device1, sonBakim: at('2026-01-05') }, now),
        device.read('overdue', { ...device1, sonBakim: at('2025-06-01') }, now),
        device.read('later', { ...device1, sonBakim: at('2026-06-01') }, now),
        device.read(
          'put off',
          { ...device1, sonBakim: at('2025-06-01'), bekletBitis: at('2027-01-13') },
          now,
        ),
        device.read('archived', { ...device1, musteriId: 'eski', sonBakim: at('2025-06-01') }, now),
      ],
      receivableJobs: [
        owed('today', {}),
        owed('last week', { odemeGunu: at('2026-12-23'), odenen: 400 }),
        owed('tomorrow', { odemeGunu: at('2026-12-31') }),
        owed('of nobody here', { musteriId: 'silinmis' }),
      ],
      warrantyEndingJobs: [
        job.read('ending', { musteriId: 'demir', garantiAy: 12, tarih: at('2026-01-02') }, now),
        job.read(
          'reminded',
          { musteriId: 'demir', garantiAy: 12, tarih: at('2026-01-02'), garantiHatirlatildi: true },
          now,
        ),
      ],
    },
    now,
  );
  // A list that is undefined becomes an empty one here, so it fails against the expected ids.
  const ids = (found: { id: string }[] = []) => found.map(({ id }) => id);
  expect(ids(due.maintenance)).toEqual(['soon', 'overdue']);
  expect(ids(due.payments)).toEqual(['today', 'last week']);
  // 900 for 'today' and 900 - 400 = 500 for 'last week'.
  expect(moneyDue(due.payments!)).toBe(1400);
  expect(ids(due.warranties)).toEqual(['ending']);
});
