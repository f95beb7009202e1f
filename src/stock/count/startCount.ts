import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { type CountStart, newStockCountToMap } from '#/model/stockCountWrites';

/** Gives the new count's id at once: counting starts without a connection too. */
export function startCount(repository: DataRepository, start: Omit<CountStart, 'by'>): string {
  const id = newId();
  const by = { uid: repository.person.id, name: repository.actorName };
  const set = newStockCountToMap({ ...start, by });
  trackPendingWrite([{ path: repository.path('sayimlar', id), set }], 'Sayım');
  return id;
}
