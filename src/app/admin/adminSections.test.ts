/*
 * Checks which section is shown and which menu entry is marked for the same choice on a narrow and
 * on a wide layout.
 */
import { expect, test } from 'vitest';
import { adminNavigation } from '#/app/admin/adminSections';

test('turning the phone keeps what was chosen where the menu has it', () => {
  // Gives two pairs of shown and marked, the phone's first and the wide layout's second.
  const places = (chosen: string) =>
    [false, true].map((isWide) => {
      const { shown, marked } = adminNavigation(chosen, isWide);
      return [shown, marked];
    });
  expect(places('meslekler')).toEqual([
    ['meslekler', 'meslekler'],
    ['meslekler', 'meslekler'],
  ]);
  expect(places('yedekler')).toEqual([
    ['yedekler', 'diger'],
    ['yedekler', 'yedekler'],
  ]);
  expect(places('diger')).toEqual([
    ['diger', 'diger'],
    ['kullanicilar', 'kullanicilar'],
  ]);
});
