import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';

/** For records that only the owner deletes: true, with the reason shown, for everybody else. */
export function refuseDeleteUnlessOwner(repository: DataRepository): boolean {
  if (repository.isEmployee) showSnackMessage('Kayıt silmeyi işletme sahibi yapabilir.');
  return repository.isEmployee;
}
