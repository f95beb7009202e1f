import { expect, test } from 'vitest';
import { pickMaintenanceWorkKind } from '#/app/today/reminders/pickMaintenanceWorkKind';

test.each([
  [['Montaj', 'Dolum', 'PERİYODİK BAKIM'], ['dolum'], 'PERİYODİK BAKIM'],
  [['Montaj', 'FİLTRE TEMİZLİĞİ'], ['filtre temizliği'], 'FİLTRE TEMİZLİĞİ'],
  [['Montaj', 'Arıza'], ['dolum'], 'Bakım'],
])('of %j, with %j as good as maintenance', (kinds, renewing, expected) => {
  expect(pickMaintenanceWorkKind(kinds, renewing)).toBe(expected);
});
