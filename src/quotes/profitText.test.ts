import { expect, test } from 'vitest';
import { toneColors } from '#/kit/statusTone';
import { user } from '#/model/user';
import { profitColor, vatInCosts } from '#/quotes/profitText';

const now = new Date('2026-12-28T09:00:00Z');
const red = 'var(--danger)';

test.each([
  ['a team', { isletme: true }, 'haric', ' (KDV hariç)', red],
  ['alone, + KDV', {}, 'haric', ' (KDV dahil)', toneColors('uyari').color],
  ['alone, KDV dahil', {}, 'dahil', '', red],
  ['a sales representative', { rol: 'temsilci' }, 'haric', '', red],
] as const)('bought for 24.000, offered for 23.000: %s', (_, profile, vatChoice, costNote, color) => {
  const vat = vatInCosts(vatChoice, user.read('u', profile, now));
  expect(vat.costNote).toBe(costNote);
  expect(profitColor(23_000, 24_000, 0, vat.profitNote)).toBe(color);
});
