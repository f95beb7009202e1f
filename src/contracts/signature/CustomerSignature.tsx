import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { TopBar } from '#/kit/frames/TopBar';
import { usePage } from '#/kit/pages/usePage';
import { SignatureField } from '#/kit/signature/SignatureField';
import { isSigned, type Strokes } from '#/kit/signature/strokes';
import { strokesToPng } from '#/kit/signature/strokesToPng';
import { Note } from '#/kit/views/Note';
import styles from './signingTexts.module.css';

export interface CustomerSignatureResult {
  png: Uint8Array<ArrayBuffer>;
  name: string;
}

interface CustomerSignatureProps {
  /** What the customer confirms, in a line. */
  summary: string;
  note: string;
  initialName: string;
  saveLabel: string;
  onSigned: (signature: CustomerSignatureResult) => unknown;
}

/** The phone goes to the customer, who signs with his finger. */
export function CustomerSignature(signing: CustomerSignatureProps) {
  const { isOpen } = usePage();
  const [name, setName] = useState(signing.initialName);
  const [strokes, setStrokes] = useState<Strokes>([]);

  async function takeSignature() {
    const signer = name.trim();
    if (!signer) return showSnackMessage('İmzalayanın adını yaz.');
    if (!isSigned(strokes)) return showSnackMessage('Müşteri imzayı kutunun içine atsın.');
    const png = await strokesToPng(strokes);
    if (png && isOpen()) await signing.onSigned({ png, name: signer });
  }

  return (
    <>
      <TopBar title="Müşteri imzası" />
      <SignatureField
        strokes={strokes}
        onChange={setStrokes}
        hint="Buraya imza atın"
        saveLabel={signing.saveLabel}
        onSave={takeSignature}
      >
        {signing.summary.trim() && <p className={styles.summary}>{signing.summary}</p>}
        <Note>{signing.note}</Note>
        <TextField
          label="İmzalayan"
          value={name}
          onChange={(event) => setName(event.target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'words', autoComplete: 'off' } }}
        />
      </SignatureField>
    </>
  );
}
