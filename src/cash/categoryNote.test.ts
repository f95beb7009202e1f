import { expect, test } from 'vitest';
import { categoryNote } from '#/cash/categoryNote';
import { alone, now, owner } from '#/model/samples.test.support';
import { user } from '#/model/user';

test('whoever types an advance is sent to "Personel" where that exists: a helper has an account, too', () => {
  const withHelper = user.read('tek', { ekip: { emre: { adSoyad: 'Emre Yıldız' } } }, now);
  const isTold = [owner, withHelper, alone].map((business) => categoryNote('Personel', business) !== '');
  expect(isTold).toEqual([true, true, false]);
});
