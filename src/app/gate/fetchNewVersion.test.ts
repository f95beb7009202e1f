import { afterEach, expect, test, vi } from 'vitest';
import { fetchNewVersion } from '#/app/gate/fetchNewVersion';

afterEach(() => void vi.unstubAllGlobals());

class Worker extends EventTarget {
  constructor(public state: string) {
    super();
  }
  become(state: string) {
    this.state = state;
    this.dispatchEvent(new Event('statechange'));
  }
}

/** A browser with the worker of the version before; `found` is what the server has newer. */
function openBrowser(found?: Worker) {
  const registration = {
    active: new Worker('activated'),
    installing: undefined as Worker | undefined,
    async update() {
      this.installing = found;
    },
  };
  vi.stubGlobal('navigator', { serviceWorker: { getRegistration: async () => registration } });
}

test('the new version is there once its worker has all files and has taken over', async () => {
  const worker = new Worker('installing');
  openBrowser(worker);
  let isThere = false;
  const coming = fetchNewVersion().then(() => {
    isThere = true;
  });
  await new Promise((resolve) => setTimeout(resolve));
  for (const state of ['installed', 'activating']) worker.become(state);
  await new Promise((resolve) => setTimeout(resolve));
  expect(isThere).toBe(false);
  worker.become('activated');
  await coming;
});

test('files that do not come are a failure; nothing newer, or no worker, is none', async () => {
  const worker = new Worker('installing');
  openBrowser(worker);
  setTimeout(() => worker.become('redundant'));
  await expect(fetchNewVersion()).rejects.toThrow();
  openBrowser();
  await fetchNewVersion();
  vi.stubGlobal('navigator', {});
  await fetchNewVersion();
});
