import { expect, test, vi } from 'vitest';
import type { SessionState } from '#/account/SessionState';
import { SharedLists } from '#/account/SharedLists';
import { trackPendingWrite } from '#/data/pendingWrites';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { handOverToTechnician } from '#/materials/depot/handOver';
import { materialRequest } from '#/model/materialRequest';
import { now, owner } from '#/model/samples.test.support';
import { stockCard } from '#/model/stockCard';

vi.mock('#/data/pendingWrites', () => ({ trackPendingWrite: vi.fn() }));
vi.mock('#/kit/dialogs/ask', () => ({ ask: async () => 'handOver' }));

test('what a technician has asked for leaves the stock, also when the cards come after the tap', async () => {
  const lists = new SharedLists();
  const asked = materialRequest.read('t', { tur: 'ek', durum: 'bekliyor', ad: 'Vana', adet: 1 }, now);
  lists.openMaterialRequests.next([asked]);
  const session = Object.assign(lists, { repository: repositoryFor(owner) }) as unknown as SessionState;
  const handedOver = handOverToTechnician(session, asked);
  await new Promise((goOn) => setTimeout(goOn));
  lists.activeStockCards.next([stockCard.read('vana', { ad: 'Vana', birim: 'adet', miktar: 3 }, now)]);
  await handedOver;
  const [[write]] = vi.mocked(trackPendingWrite).mock.lastCall!;
  expect(write).toMatchObject({ update: { durum: 'teslim', kalemler: [{ stokId: 'vana' }] } });
});
