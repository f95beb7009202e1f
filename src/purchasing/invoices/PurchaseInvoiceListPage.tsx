/*
 * Shows the purchase invoices as a live list, with a button that opens the editor and a tap that
 * opens one invoice. Two streams feed it: the invoices decide which view appears, while the orders
 * only add to the rows and may come later or not at all. The page picks between lock, error,
 * loading, empty and list; the list joins each invoice to its order by id and hands both to a
 * memoised row.
 */
import { memo } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { cloudFailure } from '#/data/cloudFailure';
import { watchPurchaseInvoices, watchPurchases } from '#/data/purchaseQueries';
import { byId } from '#/data/streams';
import { useWatch } from '#/data/useWatch';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { EmptyState } from '#/kit/views/EmptyState';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { RowAmount } from '#/kit/views/RowAmount';
import { StatusNote } from '#/kit/views/StatusNote';
import type { PurchaseRecord } from '#/model/purchase';
import type { PurchaseInvoiceRecord } from '#/model/purchaseInvoice';
import { invoiceRowTexts, invoiceState } from '#/purchasing/invoices/invoiceTexts';
import { invoiceEditorPage, invoicePage } from '#/purchasing/pages';
import IconScanner from '~icons/ic/outline-document-scanner';
import IconLock from '~icons/ic/outline-lock';
import IconReceipt from '~icons/ic/outline-receipt-long';
import styles from './PurchaseInvoiceListPage.module.css';

/** What was bought, and whether it arrived. */
export function PurchaseInvoiceListPage() {
  const { repository } = useAppState();
  const { isletme } = useBusiness();
  const invoices = useQuery(watchPurchaseInvoices);
  // Orders are watched only for a business with isletme set. Otherwise EMPTY completes without a
  // value, and the rows get an empty list. Both dependencies are needed: a change of either has to
  // start another watch.
  const purchases = useWatch(() => (isletme ? watchPurchases(repository) : EMPTY), [repository, isletme]);
  // The order of the cases matters. A refused permission is an error too, so it is asked first and
  // gets a message without a retry; the other errors come before the missing value, or a failed
  // read could look like loading. An empty list is a value and gets its own text.
  return (
    <>
      <TopBar title="Alış faturaları" />
      {!invoices.error && (
        <FloatingAction
          icon={IconScanner}
          label="Fatura gir"
          onPressed={() => pushScreen(invoiceEditorPage)}
        />
      )}
      {cloudFailure(invoices.error)?.code === 'permission-denied' ? (
        <EmptyState icon={IconLock} message="Alış faturalarını muhasebe ve patron görür." />
      ) : invoices.error ? (
        <ReadErrorView title="Alış faturaları açılamadı" onRetry={invoices.retry} />
      ) : !invoices.value ? (
        <LoadingView />
      ) : invoices.value.length === 0 ? (
        <EmptyState
          icon={IconReceipt}
          title="Henüz alış faturası yok"
          message={
            isletme
              ? 'Faturayı okut; mal kabul depoya düşer, depo teslim alınca stoğa girer.'
              : 'Faturayı okut ya da elle gir; ürünler stoğa girer, toptancının carisine borç yazılır.'
          }
        />
      ) : (
        <PageWidthBox>
          <InvoiceRows invoices={invoices.value} purchases={purchases.value ?? []} />
        </PageWidthBox>
      )}
    </>
  );
}

interface InvoiceRowsProps {
  invoices: readonly PurchaseInvoiceRecord[];
  purchases: readonly PurchaseRecord[];
}

function InvoiceRows({ invoices, purchases }: InvoiceRowsProps) {
  // Indexed once per render, so a row finds its order by key instead of searching the whole list.
  const orders = byId(purchases);
  return (
    <div className={styles.list}>
      <LongList items={invoices} rowHeight={84}>
        {(invoice) => <InvoiceRow invoice={invoice} order={orders.get(invoice.siparisId)} />}
      </LongList>
    </div>
  );
}

/**
 * With memo a row renders again only when its invoice or order is another object. That works
 * because both are passed as they are; an object built inline for a prop would undo it.
 */
const InvoiceRow = memo(function InvoiceRow({
  invoice,
  order,
}: {
  invoice: PurchaseInvoiceRecord;
  /**
   * Undefined for an invoice without an order, and also while the orders haven't arrived.
   */
  order: PurchaseRecord | undefined;
}) {
  const { label, tone } = invoiceState(invoice);
  // Each text in wrong serves as its own React key, so the texts of one invoice have to differ.
  const { text, wrong } = invoiceRowTexts(invoice, order);
  return (
    <ListRow
      title={invoice.tedarikciAd || 'Toptancı'}
      detail={
        <>
          {text}
          {wrong.map((one) => (
            <span key={one} className={styles.wrong}>
              {one}
            </span>
          ))}
        </>
      }
      trailing={
        <RowAmount isCancelled={invoice.iptal !== null} detail={<StatusNote tone={tone}>{label}</StatusNote>}>
          {formatLira(invoice.genelToplam)}
        </RowAmount>
      }
      onTap={() => pushScreen(invoicePage, { invoiceId: invoice.id })}
    />
  );
});
