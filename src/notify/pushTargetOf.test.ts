import { expect, test } from 'vitest';
import { pushTargetOf } from '#/notify/pushTargetOf';

test('the first field that says something names the target', () => {
  expect(pushTargetOf({ hedef: ' teklif:a1 ', rota: 'sayim' })).toBe('teklif:a1');
  expect(pushTargetOf({ hedef: ' ', rota: 'sayim' })).toBe('sayim');
  expect(pushTargetOf({ hedef: 7, rota: '' })).toBeUndefined();
});
