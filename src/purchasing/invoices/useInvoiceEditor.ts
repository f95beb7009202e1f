import { useMemo, useState } from 'react';
import { useAppState } from '#/account/appState';
import { useKeptForm } from '#/account/useKeptForm';
import { useQuery } from '#/account/useQuery';
import { watchPurchaseInvoices, watchPurchases, watchSuppliers } from '#/data/purchaseQueries';
import { useLive } from '#/data/useLive';
import { type PageHandle, usePage } from '#/kit/pages/usePage';
import { sharedValue, useSharedValue } from '#/kit/sharedValue';
import type { PurchaseRecord } from '#/model/purchase';
import type { StockLineRecord } from '#/model/purchaseInvoice';
import {
  hasUnsavedInvoiceInput,
  type InvoiceContext,
  type InvoiceDraft,
  newInvoiceDraft,
  takesInvoice,
} from '#/purchasing/invoices/invoiceDraft';

/** What the parts of the editor share. */
export interface PurchaseInvoiceEditor {
  draft: InvoiceDraft;
  context: InvoiceContext;
  /** After something was waited for, `draft` may be out of date. */
  latest: () => InvoiceDraft;
  /** What stood in the way is no longer said then. */
  change: (change: Partial<InvoiceDraft>) => void;
  replaceInvoiceLine: (line: StockLineRecord, by: StockLineRecord) => void;
  problem: string;
  tellProblem: (problem: string) => void;
  page: PageHandle<void>;
}

const noOrders: readonly PurchaseRecord[] = [];

interface OpenedEditor {
  /**
   * Undefined until the products, the wholesalers, the earlier invoices and the orders are there: without them everything
   * would look new, and be booked twice. Orders that can't be read hold nothing up.
   */
  editor?: PurchaseInvoiceEditor;
  /** "Yeniden dene", where they couldn't be read. */
  retry?: () => void;
}

export function useInvoiceEditor(supplierId: string): OpenedEditor {
  const session = useAppState();
  const page = usePage();
  const cards = useLive(session.activeStockCards);
  const suppliers = useQuery(watchSuppliers);
  const invoices = useQuery(watchPurchaseInvoices);
  const purchases = useQuery(watchPurchases);
  const [first] = useState(() => newInvoiceDraft(supplierId, new Date()));
  const [held] = useState(() => sharedValue(first));
  const draft = useSharedValue(held);
  const [problem, tellProblem] = useState('');

  const knownSuppliers = suppliers.value;
  const earlier = invoices.value;
  const ordered = purchases.value ?? (purchases.error ? noOrders : undefined);
  const context = useMemo<InvoiceContext | undefined>(
    () =>
      cards && knownSuppliers && earlier && ordered
        ? {
            cards,
            suppliers: knownSuppliers,
            earlier,
            orders: ordered.filter((one) => takesInvoice(one, earlier)),
          }
        : undefined,
    [cards, knownSuppliers, earlier, ordered],
  );
  function change(changed: Partial<InvoiceDraft>) {
    tellProblem('');
    held.set({ ...held.get(), ...changed });
  }
  useKeptForm(context && `fatura.${supplierId}`, {
    first,
    form: draft,
    isDirty: () => hasUnsavedInvoiceInput(draft),
    change,
    day: 'date',
  });
  if (!context) {
    if (!suppliers.error && !invoices.error) return {};
    return {
      retry() {
        suppliers.retry();
        invoices.retry();
      },
    };
  }

  const editor: PurchaseInvoiceEditor = {
    draft,
    context,
    latest: held.get,
    change,
    replaceInvoiceLine: (line, by) =>
      change({ lines: held.get().lines.map((one) => (one === line ? by : one)) }),
    problem,
    tellProblem,
    page,
  };
  return { editor };
}
