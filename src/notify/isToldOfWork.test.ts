import { beforeEach, expect, test, vi } from 'vitest';
import { readUserProfile } from '#/model/user';
import { isToldOfWork } from '#/notify/isToldOfWork';
import { workPrompt } from '#/notify/promptForNotifications';

const here = vi.hoisted(() => ({ isHosted: false, isPhone: true }));
vi.mock('#/platform/isPhone', () => ({ isPhone: () => here.isPhone }));
vi.mock('#/platform/deployment', async (original) =>
  Object.defineProperty({ ...(await original<object>()) }, 'isHosted', { get: () => here.isHosted }),
);

const team = readUserProfile('poyraz', { isletme: true });
const alone = readUserProfile('ali', { isletme: false });

beforeEach(() => void Object.assign(here, { isHosted: false, isPhone: true }));

test('a phone asks for notifications with what it will really tell', () => {
  const asked = () =>
    [workPrompt(team, true), workPrompt(team, false), workPrompt(alone, false)].map(({ body }) => body);
  const own = expect.stringMatching(/^Akşam yarının işleri, sabah bakımı gelen cihazlar/);
  const onlyTomorrow = 'Yarının işleri akşam telefonuna bildirim olarak gelir.';
  expect(asked()).toEqual([onlyTomorrow, onlyTomorrow, own]);
  here.isHosted = true;
  expect(asked()).toEqual([
    expect.stringMatching(/^Yeni iş, saat değişikliği/),
    expect.stringMatching(/^Onay bekleyen teklif/),
    own,
  ]);
});

test.each([false, true])('no browser tells of work (hosted: %s)', (isHosted) => {
  Object.assign(here, { isHosted, isPhone: false });
  expect([team, alone].map(isToldOfWork)).toEqual([false, false]);
});
