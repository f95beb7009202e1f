import { afterEach, expect, test, vi } from 'vitest';
import { openOutside } from '#/platform/links';
import { askForFreshTaps } from '#/platform/onTap';
import { shareFile } from '#/platform/share';

afterEach(() => vi.unstubAllGlobals());

test('what the browser refuses because its tap is over gets another tap, unless nobody wants it any more', async () => {
  const open = vi.fn(() => ({}) as object | null);
  const share = vi.fn(async () => {});
  vi.stubGlobal('window', { open });
  vi.stubGlobal('navigator', { canShare: () => true, share });
  const file = { bytes: new Uint8Array(), name: 'yedek.json' };
  const refuse = () => {
    open.mockReturnValueOnce(null);
    share.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'));
  };

  refuse();
  askForFreshTaps(async (act) => act());
  expect([await openOutside('https://ornek.example'), await shareFile(file)]).toEqual([true, 'shared']);
  expect([open, share].map((one) => one.mock.calls.length)).toEqual([2, 2]);

  refuse();
  askForFreshTaps(async () => {
    throw new DOMException('', 'AbortError');
  });
  expect([await openOutside('https://ornek.example'), await shareFile(file)]).toEqual([false, undefined]);
});
