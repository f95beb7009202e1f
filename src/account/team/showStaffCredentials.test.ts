import { beforeEach, expect, test, vi } from 'vitest';
import { showStaffCredentials } from '#/account/team/showStaffCredentials';
import { closeView, openViews } from '#/kit/pages/pageStack';
import { openOutside } from '#/platform/links';

vi.mock('#/platform/links', () => ({ openOutside: vi.fn(async () => true) }));

const credentials = { name: 'Ali', businessName: 'Poyraz', userName: 'ali', password: 'abc23456' };
const shownText = () => (openViews.get()[0]?.props as { text: string } | undefined)?.text;
const wantsToSend = (answer: boolean) => closeView(openViews.get()[0]!, answer);

beforeEach(() => {
  openViews.set([]);
  vi.mocked(openOutside).mockClear();
});

test('a new password goes by WhatsApp, or stays on the screen until it is read', async () => {
  void showStaffCredentials(credentials, '0555 000 00 01');
  wantsToSend(true);
  await expect.poll(() => vi.mocked(openOutside).mock.calls).toHaveLength(1);
  expect(shownText()).toBeUndefined();

  vi.mocked(openOutside).mockResolvedValueOnce(false);
  void showStaffCredentials(credentials, '0555 000 00 01');
  wantsToSend(true);
  await expect.poll(shownText).toContain('Şifre: abc23456');
});

test('without a number there is nothing to ask', async () => {
  void showStaffCredentials(credentials, '');
  expect(shownText()).toContain('Kullanıcı adı: ali');
  expect(openOutside).not.toHaveBeenCalled();
});
