import type { BehaviorSubject } from 'rxjs';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import type { Fields } from '#/model/writes';

type Request = MaterialRequestRecord;

export const changeRequest = (
  repository: DataRepository,
  { id }: Request,
  fields: Fields,
  label: string,
  refusal?: string,
) => trackPendingWrite([{ path: repository.path('malzemeTalepleri', id), update: fields }], label, refusal);

/** Under whose name the depot hands over and takes in. */
export const depotActor = ({ person, actorName }: DataRepository) => ({ uid: person.id, name: actorName });

/**
 * The request after a question was answered. A colleague may have settled it meanwhile: the material would be
 * handed over, or taken in, a second time.
 */
export function stillOpen(list: BehaviorSubject<readonly Request[]>, { id }: Request): Request | undefined {
  const latest = list.value.find((one) => one.id === id);
  if (!latest) showSnackMessage('Bu talep bu arada kapandı.');
  return latest;
}
