import Button from '@mui/material/Button';
import { useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowList } from '#/kit/frames/RowList';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { formatLira } from '#/kit/text/money';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { StatTileRow } from '#/kit/views/StatTileRow';
import { InvoiceLineTile, openInvoiceLineEditor } from '#/purchasing/invoices/InvoiceLineTile';
import { InvoicePaymentFields } from '#/purchasing/invoices/InvoicePaymentFields';
import { InvoiceReadingCard } from '#/purchasing/invoices/InvoiceReadingCard';
import { InvoiceSenderFields } from '#/purchasing/invoices/InvoiceSenderFields';
import {
  checkPrintedTotals,
  hasUnsavedInvoiceInput,
  type InvoiceDraft,
  owedForInvoice,
} from '#/purchasing/invoices/invoiceDraft';
import { invoiceSums } from '#/purchasing/invoices/invoiceSums';
import { savePurchaseInvoice } from '#/purchasing/invoices/savePurchaseInvoice';
import { type PurchaseInvoiceEditor, useInvoiceEditor } from '#/purchasing/invoices/useInvoiceEditor';
import IconSave from '~icons/ic/outline-save';
import IconAdd from '~icons/ic/round-add';
import styles from './InvoiceEditorPage.module.css';

export interface InvoiceEditorProps {
  /** Whose invoice it is, when that is known. */
  supplierId?: string;
}

/** A wholesaler's invoice: read from its file or typed, and booked once. */
export function InvoiceEditorPage({ supplierId = '' }: InvoiceEditorProps) {
  const { editor, retry } = useInvoiceEditor(supplierId);
  return (
    <>
      <TopBar title="Alış faturası" />
      {editor ? (
        <PageWidthBox>
          <UnsavedChangesGuard isDirty={() => hasUnsavedInvoiceInput(editor.latest())} />
          <InvoiceForm editor={editor} />
        </PageWidthBox>
      ) : retry ? (
        <ReadErrorView title="Fatura girilemiyor" onRetry={retry} />
      ) : (
        <LoadingView />
      )}
    </>
  );
}

function InvoiceForm({ editor }: { editor: PurchaseInvoiceEditor }) {
  const { repository, passiveStockCards } = useAppState();
  const { isletme } = useBusiness();
  const [isReading, setIsReading] = useState(false);
  const { draft, problem } = editor;
  return (
    <PageColumn gap={14}>
      <InvoiceReadingCard editor={editor} isReading={isReading} setIsReading={setIsReading} />
      <SectionHeading title="Toptancı ve fatura" />
      <InvoiceSenderFields editor={editor} />
      <SectionHeading
        title={`Kalemler (${draft.lines.length})`}
        trailing={
          <Button startIcon={<IconAdd />} onClick={() => openInvoiceLineEditor(editor)}>
            Kalem ekle
          </Button>
        }
      />
      {draft.lines.length === 0 ? (
        <Note>Faturayı okut ya da kalemleri elle ekle.</Note>
      ) : (
        <RowList>
          {draft.lines.map((line, index) => (
            <InvoiceLineTile key={`${line.ad} ${index}`} editor={editor} line={line} />
          ))}
        </RowList>
      )}
      <InvoiceTotals draft={draft} />
      <SectionHeading title="Ödeme" />
      <InvoicePaymentFields editor={editor} />
      <Problem>{problem}</Problem>
      <ActionButton
        variant="contained"
        startIcon={<IconSave />}
        disabled={isReading}
        onClick={() => savePurchaseInvoice(editor, repository, passiveStockCards.value)}
      >
        Faturayı kaydet
      </ActionButton>
      <Note>
        {isletme
          ? 'Kaydedince toptancının carisine alış yazılır, stokta olmayan ürüne kart açılır, malı teslim alması için depoya "Mal kabul" gider. Stok, depo malı teslim alınca artar.'
          : 'Kaydedince toptancının carisine alış yazılır, stokta olmayan ürüne kart açılır ve ürünler stoğa girer.'}
      </Note>
    </PageColumn>
  );
}

function InvoiceTotals({ draft }: { draft: InvoiceDraft }) {
  const { net, vat, grand } = invoiceSums(draft.lines);
  const { totalDiffers, vatDiffers } = checkPrintedTotals(draft);
  const isOwedAsPrinted = draft.printedTotal > 0 && owedForInvoice(draft) === draft.printedTotal;
  const printedVat = draft.printedVat ? ` (KDV ${formatLira(draft.printedVat)})` : '';
  const printed = `Faturada yazan toplam ${formatLira(draft.printedTotal)}${printedVat}`;
  return (
    <>
      <StatTileRow
        tiles={[
          { label: 'KDV hariç', value: formatLira(net) },
          { label: 'KDV', value: formatLira(vat) },
          {
            label: 'Genel toplam',
            value: formatLira(grand),
            tone: totalDiffers && !isOwedAsPrinted ? 'uyari' : undefined,
          },
        ]}
      />
      {(totalDiffers || vatDiffers) &&
        // Withheld VAT changes what is owed, never the VAT itself.
        (isOwedAsPrinted && !vatDiffers ? (
          <Note>{`${printed}; cariye bu tutar yazılır.`}</Note>
        ) : (
          <p className={styles.warning} role="alert">
            {`${printed}; kalemleri kontrol et.`}
          </p>
        ))}
    </>
  );
}
