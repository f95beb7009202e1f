import { expect, test } from 'vitest';
import { jobTimeLabel } from '#/account/team/jobTimeLabel';

// A Wednesday, 23:30 in Turkey.
const now = new Date('2026-12-30T20:30:00Z');

test.each([
  ['basladi', '2026-12-28T06:00:00Z', 'Şu an'],
  ['bekliyor', '2026-12-30T06:00:00Z', 'Bugün 09:00'],
  ['bekliyor', '2026-12-30T21:10:00Z', 'Yarın 00:10'],
  ['bekliyor', '2027-01-02T06:00:00Z', 'Cmt 2 · 09:00'],
  ['bekliyor', '2027-01-06T06:00:00Z', '6 Oca · 09:00'],
  ['bekliyor', '2026-12-29T06:00:00Z', '29 Ara · 09:00'],
] as const)('%s at %s: %s', (durum, zaman, expected) => {
  expect(jobTimeLabel({ durum, zaman: new Date(zaman) }, now)).toBe(expected);
});
