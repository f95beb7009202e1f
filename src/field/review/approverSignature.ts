import { firstValueFrom } from 'rxjs';
import { mySignaturePage } from '#/contracts/pages';
import { within } from '#/data/cloudFailure';
import { watchSavedSignature } from '#/data/contractQueries';
import type { DataRepository } from '#/data/repository';
import { pushScreen } from '#/kit/pages/pageStack';
import { currentActorName } from '#/model/rights';
import type { SavedSignature } from '#/model/savedSignature';

interface ApproverSignature {
  signature: SavedSignature;
  /** Drawn just now, and not stored yet. */
  isNew: boolean;
}

/** The approver's own signature; who has none yet draws it. Undefined when he leaves that page without one. */
export async function approverSignature(repository: DataRepository): Promise<ApproverSignature | undefined> {
  const { person, business } = repository;
  const { id } = person;
  const saved = await within(8, firstValueFrom(watchSavedSignature(repository, id))).catch(() => null);
  if (saved?.png) return { signature: saved, isNew: false };
  const png = await pushScreen(mySignaturePage, { approving: true });
  if (!png) return undefined;
  return { signature: { id, png, ad: currentActorName(person, business), tarih: new Date() }, isNew: true };
}
