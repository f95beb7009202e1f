import { afterEach, expect, test, vi } from 'vitest';
import { askOtherTabs } from '#/platform/onlyTab';

/** Tabs of one browser. Closing one ends its channels. */
class Channel {
  static open = new Set<Channel>();
  onmessage: (event: { data: unknown }) => void = () => {};
  constructor(readonly name: string) {
    Channel.open.add(this);
  }
  postMessage(data: unknown) {
    const others = [...Channel.open].filter((other) => other !== this && other.name === this.name);
    for (const other of others) setTimeout(() => Channel.open.has(other) && other.onmessage({ data }), 5);
  }
  close() {
    Channel.open.delete(this);
  }
}
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('without locks one tab has a name, also of two that open together, until it closes', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('BroadcastChannel', Channel);
  const asked = async (...names: string[]) => {
    const answers = Promise.all(
      names.map(async (name, index) => {
        await vi.advanceTimersByTimeAsync(index);
        return askOtherTabs(name);
      }),
    );
    await vi.advanceTimersByTimeAsync(2000);
    return answers;
  };
  expect(await asked('photos', 'photos', 'other')).toEqual([true, false, true]);
  expect(await asked('photos')).toEqual([false]);
  [...Channel.open].find(({ name }) => name === 'photos')!.close();
  expect(await asked('photos')).toEqual([true]);
});
