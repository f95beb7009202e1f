import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { type SavedSignature, savedSignature } from '#/model/savedSignature';

/** Replaces the member's own signature; documents made before keep the old one. */
export const saveSavedSignature = (repository: DataRepository, signature: SavedSignature): void =>
  trackPendingWrite(
    [{ path: repository.path('imzalar', signature.id), set: savedSignature.whole(signature) }],
    'İmza',
  );
