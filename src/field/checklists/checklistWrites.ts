import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository, Paths } from '#/data/repository';
import { type Checklist, checklist } from '#/model/checklist';
import type { Write } from '#/model/writes';

/** A list without an id is stored as a new one; of another one only what was changed since it was opened. */
export function checklistWrites(repository: Paths, opened: Checklist, edited: Checklist): Write[] {
  if (!opened.id)
    return [{ path: repository.path('kontrolListeleri', newId()), set: checklist.whole(edited) }];
  const update = checklist.edited(opened, edited);
  if (Object.keys(update).length === 0) return [];
  return [{ path: repository.path('kontrolListeleri', opened.id), update }];
}

export function saveChecklist(repository: DataRepository, opened: Checklist, edited: Checklist): void {
  const writes = checklistWrites(repository, opened, edited);
  if (writes.length > 0) trackPendingWrite(writes, 'Kontrol listesi');
}

/** Jobs keep their copies and answers. False when this person may not. */
export function deleteChecklist(repository: DataRepository, id: string): boolean {
  if (refuseDeleteUnlessOwner(repository)) return false;
  const path = repository.path('kontrolListeleri', id);
  trackPendingWrite([{ path, delete: true }], 'Kontrol listesinin silinmesi');
  return true;
}
