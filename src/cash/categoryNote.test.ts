import { expect, test } from 'vitest';
import { categoryNote } from '#/cash/categoryNote';
import { alone, now, owner } from '#/model/samples.test.support';
import { user } from '#/model/user';

test('whoever types an advance is sent to "Personel" where that exists: a helper has an account, too', () => {
  const withHelper = user.read('tek', { ekip: { emre: { adSoyad: 'Emre Yıldız' } } }, now);
  const isTold = [owner, withHelper, alone].map((business) => categoryNote('Personel', business) !== '');
  expect(isTold).toEqual([true, true, false]);
});

test('"Diğer" and the kind itself say what costs the firm nothing: VAT only where it comes on top of prices', () => {
  const said = (profile: object) => categoryNote('Diğer', { ...alone, ...profile });
  expect(said({ isletme: true })).toBe(
    'Patronun aldığı para ve geri verilen borç "Kârdan düşmeyen"e yazılır.',
  );
  expect(said({ fiyatKdv: 'haric' })).toBe(
    'Kendine aldığın para, geri verilen borç ve ödenen KDV "Kârdan düşmeyen"e yazılır.',
  );
  expect(categoryNote('Kârdan düşmeyen', alone)).toBe(said({}));
});
