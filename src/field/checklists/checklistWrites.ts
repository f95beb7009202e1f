import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { type Checklist, checklist } from '#/model/checklist';

/** A list without an id is stored as a new one. */
export function saveChecklist(repository: DataRepository, list: Checklist): void {
  const path = repository.path('kontrolListeleri', list.id || newId());
  trackPendingWrite([{ path, set: checklist.whole(list) }], 'Kontrol listesi');
}

/** Jobs keep their copies and answers. False when this person may not. */
export function deleteChecklist(repository: DataRepository, id: string): boolean {
  if (refuseDeleteUnlessOwner(repository)) return false;
  const path = repository.path('kontrolListeleri', id);
  trackPendingWrite([{ path, delete: true }], 'Kontrol listesinin silinmesi');
  return true;
}
