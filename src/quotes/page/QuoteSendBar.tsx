import Button from '@mui/material/Button';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { LabelledAction } from '#/kit/controls/LabelledAction';
import type { QuoteSendKind } from '#/quotes/send/sendRules';
import { numberAwaitedText } from '#/quotes/send/sendRules';
import type { QuoteSending } from '#/quotes/send/useSendQuote';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import IconPrint from '~icons/ic/outline-print';
import styles from './QuoteStatePanel.module.css';

/** How the quote reaches its customer, as far as it may. */
export function QuoteSendBar({ kind, sending }: { kind: QuoteSendKind; sending: QuoteSending }) {
  const { busy, sendQuoteWhatsApp, shareQuotePdf, printQuotePdf } = sending;
  switch (kind) {
    case 'yok':
      return null;
    case 'numaraBekliyor':
      return <p className={styles.note}>{numberAwaitedText}</p>;
    case 'yazdir':
      return (
        <>
          <Button variant="outlined" startIcon={<IconPrint />} onClick={printQuotePdf}>
            Yazdır
          </Button>
          <p className={styles.note}>Satış belgesi ödemenin tamamı alınınca gönderilir.</p>
        </>
      );
    case 'satisBelgesi':
      return (
        <div className={styles.row}>
          <LabelledAction
            label="Satış belgesini gönder"
            busyLabel="Hazırlanıyor…"
            onPressed={sendQuoteWhatsApp}
          />
          <PrintButton onClick={printQuotePdf} />
        </div>
      );
    case 'teklif':
    case 'belge':
      return (
        <div className={styles.row}>
          {kind === 'teklif' && (
            <LabelledAction label="Gönder" busyLabel="Açılıyor…" onPressed={sendQuoteWhatsApp} />
          )}
          <Button variant="outlined" startIcon={<IconPdf />} disabled={busy} onClick={shareQuotePdf}>
            PDF paylaş
          </Button>
          <PrintButton onClick={printQuotePdf} />
        </div>
      );
  }
}

const PrintButton = ({ onClick }: { onClick: () => void }) => (
  <Tooltip title="Yazdır">
    <IconButton className={styles.print} aria-label="Yazdır" onClick={onClick}>
      <IconPrint />
    </IconButton>
  </Tooltip>
);
