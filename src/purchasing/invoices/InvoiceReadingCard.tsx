import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import { useState } from 'react';
import { Card } from '#/kit/frames/Card';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import { applyInvoiceReading } from '#/purchasing/invoices/invoiceReading';
import {
  type InvoiceFile,
  pickInvoiceFile,
  readInvoiceFile,
  takeInvoicePhoto,
} from '#/purchasing/invoices/readInvoiceFile';
import type { PurchaseInvoiceEditor } from '#/purchasing/invoices/useInvoiceEditor';
import IconCamera from '~icons/ic/outline-photo-camera';
import IconUpload from '~icons/ic/outline-upload-file';
import styles from './InvoiceEditorPage.module.css';

interface InvoiceReadingCardProps {
  editor: PurchaseInvoiceEditor;
  isReading: boolean;
  setIsReading: (isReading: boolean) => void;
}

/** Fills the editor from the invoice itself. */
export function InvoiceReadingCard({ editor, isReading, setIsReading }: InvoiceReadingCardProps) {
  const [summary, setSummary] = useState('');
  const [problem, setProblem] = useState('');
  const { latest, change, context, page } = editor;

  async function read(choose: () => Promise<InvoiceFile | string | undefined>) {
    const file = await choose();
    if (!file || !page.isOpen()) return;
    setSummary('');
    setProblem('');
    if (typeof file === 'string') return setProblem(file);
    setIsReading(true);
    const reading = await readInvoiceFile(file);
    if (!page.isOpen()) return;
    setIsReading(false);
    if (typeof reading === 'string') return setProblem(reading);
    const applied = applyInvoiceReading(latest(), reading, context);
    change(applied.draft);
    setSummary(applied.summary);
  }

  return (
    <Card title="Faturayı okut">
      <Note>e-Fatura XML dosyası kesin okunur. Fotoğraf ya da PDF kayıtla saklanır; kalemleri elle yaz.</Note>
      <Note>Elektrik, telefon gibi giderleri buradan değil, Kasa'dan gir.</Note>
      {isReading ? (
        <p className={styles.reading} role="status">
          <CircularProgress size={20} />
          Fatura okunuyor…
        </p>
      ) : (
        <div className={styles.sources}>
          <Button variant="contained" startIcon={<IconCamera />} onClick={() => read(takeInvoicePhoto)}>
            Fotoğrafını çek
          </Button>
          <Button variant="outlined" startIcon={<IconUpload />} onClick={() => read(pickInvoiceFile)}>
            Dosya seç (PDF, XML, fotoğraf)
          </Button>
        </div>
      )}
      {summary && (
        <p className={styles.summary} role="status">
          {summary}
        </p>
      )}
      <Problem>{problem}</Problem>
    </Card>
  );
}
