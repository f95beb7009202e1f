import { mySignaturePage } from '#/contracts/pages';
import { within } from '#/data/cloudFailure';
import { readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { pushScreen } from '#/kit/pages/pageStack';
import { currentActorName } from '#/model/rights';
import { type SavedSignature, savedSignature } from '#/model/savedSignature';

interface ApproverSignature {
  signature: SavedSignature;
  /** Drawn just now, to be stored: the server has none of his. */
  isNew: boolean;
}

/** The approver's own signature; who has none yet draws it. Undefined when he leaves that page without one. */
export async function approverSignature(repository: DataRepository): Promise<ApproverSignature | undefined> {
  const { person, business } = repository;
  const { id } = person;
  const path = repository.path('imzalar', id);
  const known = await readOne(path, savedSignature.read, 'phone').catch(() => null);
  if (known?.png) return { signature: known, isNew: false };
  // Undefined while nobody knows: then one drawn elsewhere isn't replaced.
  const saved = await within(8, readOne(path, savedSignature.read, 'server')).catch(() => undefined);
  if (saved?.png) return { signature: saved, isNew: false };
  const png = await pushScreen(mySignaturePage, { approving: true });
  if (!png) return undefined;
  return {
    signature: { id, png, ad: currentActorName(person, business), tarih: new Date() },
    isNew: saved !== undefined,
  };
}
