import Button from '@mui/material/Button';
import { useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { ownSignatureImage } from '#/contracts/signature/ownSignatureImage';
import styles from '#/contracts/signature/signingTexts.module.css';
import { callFunction } from '#/data/cloudFunctions';
import { describeFailedStep } from '#/data/errorTexts';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { TopBar } from '#/kit/frames/TopBar';
import { openDialog } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { SignatureField } from '#/kit/signature/SignatureField';
import type { Strokes } from '#/kit/signature/strokes';
import { Note } from '#/kit/views/Note';
import { contractSellerName } from '#/model/contractText';
import type { QuoteRecord } from '#/model/quote';
import type { QuoteSignatureRecord } from '#/model/quoteSignature';
import { linkSignedNotice } from '#/quotes/salesContract/contractTexts';
import { sendSalesContract, signedButNotSent } from '#/quotes/salesContract/sendSalesContract';
import IconDocument from '~icons/ic/outline-description';

export interface ContractFirmSigningProps {
  quote: QuoteRecord;
  record: QuoteSignatureRecord;
}

const longestImage = 120_000;

/** The customer has signed through his link; now the firm signs too. */
export function ContractFirmSigningPage({ quote, record }: ContractFirmSigningProps) {
  const session = useAppState();
  const seller = contractSellerName(useCurrentUser(), useBusiness());
  const { close, isOpen } = usePage();
  const [strokes, setStrokes] = useState<Strokes>([]);

  async function signContractFirmSide() {
    const png = await ownSignatureImage(strokes, { longest: longestImage, isWanted: isOpen });
    if (!png) return;
    try {
      await callFunction('sozlesmeFirmaImzasi', { teklifId: quote.id, imza: png }, { seconds: 30 });
    } catch (error) {
      console.error('Firma imzası kaydedilemedi: ', error);
      if (isOpen()) showSnackMessage(describeFailedStep(error, 'İmza kaydedilemedi'));
      return;
    }
    if (!isOpen()) return;
    showSnackMessage('Sözleşme imzalandı; PDF hazırlanıyor…');
    await sendSalesContract(session, {
      quote,
      record: { ...record, satisciImza: png, satisciAd: seller, satisciTarih: new Date() },
      isWanted: isOpen,
      failure: signedButNotSent,
    });
    if (isOpen()) close();
  }

  return (
    <>
      <TopBar title="Sözleşmeyi imzala" />
      <SignatureField
        strokes={strokes}
        onChange={setStrokes}
        hint="Buraya imzanı at"
        saveLabel="İmzala ve gönder"
        busyLabel="Kaydediliyor…"
        onSave={signContractFirmSide}
      >
        <Note>{linkSignedNotice(record)}</Note>
        <Button
          startIcon={<IconDocument />}
          style={{ alignSelf: 'start' }}
          onClick={() => openDialog(SignedContractText, { text: record.metin })}
        >
          Sözleşme metnini oku
        </Button>
        <p className={styles.summary}>Firma adına imzalayan · {seller}</p>
      </SignatureField>
    </>
  );
}

/** What the customer has read and signed. */
const SignedContractText = ({ text }: { text: string }) => (
  <SheetFrame title="Satış sözleşmesi">
    <div style={{ userSelect: 'text', whiteSpace: 'pre-line' }}>{text}</div>
  </SheetFrame>
);
