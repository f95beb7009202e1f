import { useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { ownSignatureImage } from '#/contracts/signature/ownSignatureImage';
import { SavedSignatureRow } from '#/contracts/signature/SavedSignatureRow';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { TopBar } from '#/kit/frames/TopBar';
import { usePage } from '#/kit/pages/usePage';
import { SignatureField } from '#/kit/signature/SignatureField';
import type { Strokes } from '#/kit/signature/strokes';
import { Note } from '#/kit/views/Note';
import { ownSignatureExplanation } from '#/model/ownSignatureTexts';
import { currentActorName } from '#/model/rights';
import { type SavedSignature, savedSignature } from '#/model/savedSignature';

/** Documents are mailed and kept with it inside. */
const longestImage = 60_000;

export interface MySignatureProps {
  /** In the middle of handing a job over: whoever opened the page stores the signature with the approval. */
  approving?: boolean;
}

/** Replaces the member's own signature; documents made before keep the old one. */
const saveSavedSignature = (repository: DataRepository, signature: SavedSignature): void =>
  trackPendingWrite(
    [{ path: repository.path('imzalar', signature.id), set: savedSignature.whole(signature) }],
    'İmza',
  );

/** "İmzam": closes with the image in Base64. */
export function MySignaturePage({ approving = false }: MySignatureProps) {
  const { repository } = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const { close, isOpen } = usePage<string>();
  const [strokes, setStrokes] = useState<Strokes>([]);

  async function saveOwnSignature() {
    const png = await ownSignatureImage(strokes, { longest: longestImage, isWanted: isOpen });
    if (!png) return;
    if (!approving) {
      saveSavedSignature(repository, {
        id: person.id,
        png,
        ad: currentActorName(person, business),
        tarih: new Date(),
      });
      showSnackMessage('İmzan kaydedildi.');
    }
    close(png);
  }

  return (
    <>
      <TopBar title={approving ? 'İmzan' : 'İmzam'} />
      <SignatureField
        strokes={strokes}
        onChange={setStrokes}
        hint="Buraya imzanı at"
        saveLabel={approving ? 'Kaydet ve teslimi onayla' : 'İmzayı kaydet'}
        onSave={saveOwnSignature}
      >
        <Note>{ownSignatureExplanation(person, business, approving)}</Note>
        {!approving && <SavedSignatureRow />}
      </SignatureField>
    </>
  );
}
