import { expect, test } from 'vitest';
import { maintenanceWorkKind } from '#/app/today/reminders/maintenanceWorkKind';

test.each([
  [['Montaj', 'Dolum', 'PERİYODİK BAKIM'], ['dolum'], 'PERİYODİK BAKIM'],
  [['Montaj', 'FİLTRE TEMİZLİĞİ'], ['filtre temizliği'], 'FİLTRE TEMİZLİĞİ'],
  [['Montaj', 'Arıza'], ['dolum'], 'Bakım'],
])('of %j, with %j as good as maintenance', (kinds, renewing, expected) => {
  expect(maintenanceWorkKind(kinds, renewing)).toBe(expected);
});
