import Button from '@mui/material/Button';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { useState } from 'react';
import { LabelledAction } from '#/kit/controls/LabelledAction';
import { TopBar } from '#/kit/frames/TopBar';
import { PdfPagesView } from '#/kit/pdf/PdfPagesView';
import { printPdf, reportPdfFailure, sharePdf } from '#/kit/pdf/sendPdf';
import IconPrint from '~icons/ic/outline-print';
import IconShare from '~icons/ic/outline-share';
import styles from './PdfPreviewPage.module.css';

export interface PdfPreviewPageProps {
  title: string;
  fileName: string;
  build: () => Promise<Uint8Array<ArrayBuffer>>;
  /** Goes to the customer with the file. */
  message?: string;
  /** Why the document can't be sent yet; it stands in the place of the buttons. */
  notice?: string;
}

export function PdfPreviewPage({ title, fileName, build, message, notice }: PdfPreviewPageProps) {
  const [load] = useState(() => madeOnce(build));

  async function send() {
    try {
      await sharePdf(await load(), fileName, message);
    } catch (error) {
      reportPdfFailure(error);
    }
  }

  async function share() {
    try {
      await sharePdf(await load(), fileName);
    } catch (error) {
      reportPdfFailure(error, 'PDF kaydedilemedi. Yeniden dene.');
    }
  }

  return (
    <>
      <TopBar title={title} pageWidth="752px" />
      <PdfPagesView load={load} />
      <footer className={styles.bar} data-bottom-bar>
        {notice ? (
          <p className={styles.notice}>{notice}</p>
        ) : (
          <div className={styles.actions}>
            <LabelledAction label="WhatsApp'la gönder" busyLabel="Hazırlanıyor…" onPressed={send} />
            <Button variant="outlined" startIcon={<IconShare />} onClick={share}>
              Paylaş
            </Button>
            <Tooltip title="Yazdır">
              <IconButton onClick={() => printPdf(load, fileName)}>
                <IconPrint />
              </IconButton>
            </Tooltip>
          </div>
        )}
      </footer>
    </>
  );
}

/** Preview, sharing and printing take the same document. */
function madeOnce(build: PdfPreviewPageProps['build']) {
  let pdf: ReturnType<typeof build> | undefined;
  return () => {
    pdf ??= build();
    return pdf;
  };
}
