/*
 * Leads through an import of customers: choose a file, settle its columns, write the rows in
 * batches, then see the outcome or take it back. The page holds the state, and content() picks the
 * view from the undo, the progress and the file, in that order. An earlier import can be taken
 * back from the start view, through the same confirmation as the one just written. While writing
 * or undoing runs, the page is guarded against being left.
 */
import { useRef, useState } from 'react';
import { useAppState } from '#/account/appState';
import { newId } from '#/data/query';
import { soon } from '#/data/soon';
import { useLive } from '#/data/useLive';
import { useBusy } from '#/kit/controls/useBusy';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { TopBar } from '#/kit/frames/TopBar';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { usePage } from '#/kit/pages/usePage';
import { useNow } from '#/kit/useNow';
import { isSalesRepresentative } from '#/model/user';
import { checkServerReachable } from '#/reports/import/checkServerReachable';
import { CustomerFileView } from '#/reports/import/customers/CustomerFileView';
import { CustomerImportDone } from '#/reports/import/customers/CustomerImportDone';
import { CustomerImportRunning } from '#/reports/import/customers/CustomerImportRunning';
import { CustomerImportStart } from '#/reports/import/customers/CustomerImportStart';
import { type CustomerFile, customerFile } from '#/reports/import/customers/customerFile';
import { customerImportBatches } from '#/reports/import/customers/customerImportBatches';
import type { CustomerImportRow } from '#/reports/import/customers/customerRows';
import { LastImportCard } from '#/reports/import/customers/LastImportCard';
import { type LastCustomerImport, lastCustomerImport } from '#/reports/import/customers/lastCustomerImport';
import { undoCustomerImport } from '#/reports/import/customers/undoCustomerImport';
import {
  arrivedCustomers,
  type CustomerImportProgress,
  writeCustomerImport,
} from '#/reports/import/customers/writeCustomerImport';
import { importFileErrorText, pickImportTable } from '#/reports/import/pickImportTable';

/**
 * The number stands in the message too, so both have to change together.
 */
const most = { rows: 5000, message: 'En çok 5000 satır aktarılır; dosyayı ikiye böl.' };

interface Undo {
  count: number;
  withBalances: boolean;
  /** Cards that were there before have got phones and addresses. */
  hasCompleted: boolean;
  /**
   * A function and not a list, so that the ids can be read after the question was answered.
   */
  imported: () => readonly string[];
}

/** "Excel'den müşteri aktar": the customer book of a business, with what its customers owe. */
export function CustomerImportPage() {
  const { repository, customers, receivableJobs, openAppointments } = useAppState();
  const { close, isOpen } = usePage();
  const existing = useLive(customers);
  const now = useNow();
  const [file, setFile] = useState<CustomerFile>();
  // Undefined until the first onProgress. Nothing clears it, so the file view doesn't come back
  // once writing has begun.
  const [progress, setProgress] = useState<CustomerImportProgress>();
  // The same progress as in the state, but a closure from an earlier render can read the current
  // one here.
  const latest = useRef<CustomerImportProgress>(undefined);
  const [debts, setDebts] = useState<readonly number[]>([]);
  const [leftOutTexts, setLeftOutTexts] = useState<readonly string[]>([]);
  const [isUndoing, setUndoing] = useState(false);
  const [message, setMessage] = useState('');
  const [busy, runOnce] = useBusy();
  // A sales representative has no page that shows what is owed.
  const mayWriteBalances = !repository.isEmployee && !isSalesRepresentative(repository.business);

  const isRunning = isUndoing || progress?.state === 'runs';
  useLeaveGuard({ holds: () => isRunning, refused: () => {} });

  async function chooseFile() {
    setMessage('');
    try {
      const picked = await pickImportTable(most);
      // When nothing was picked, the file from before stays with its chosen roles.
      if (picked) setFile(customerFile(picked, mayWriteBalances));
    } catch (error) {
      setMessage(importFileErrorText(error));
    }
  }

  async function runCustomerImport(rows: readonly CustomerImportRow[]) {
    setMessage('');
    try {
      // Comes before any progress is set: on failure the file view stays as it was, with the
      // message, and the person can try again.
      await checkServerReachable(repository);
    } catch {
      setMessage('İnternete bağlanılamadı. Toplu aktarım için bağlantı gerekli; bağlanınca yeniden dene.');
      return;
    }
    const visits = repository.business.isletme ? await soon(openAppointments) : [];
    // The leave guard doesn't hold yet during the waits above, so the page may be closed by now;
    // then nothing is written.
    if (!isOpen()) return;
    const withBalances = mayWriteBalances && file?.roles.includes('bakiye') === true;
    // Rows marked missing and balances below 1 don't count. Of 0, 250 and a missing row with 40,
    // debts gets [250].
    const owing = rows.filter(({ missing, balance }) => !missing && balance >= 1);
    setDebts(withBalances ? owing.map(({ balance }) => balance) : []);
    const batches = customerImportBatches({
      rows,
      withBalances,
      visits,
      repository,
      now: new Date(),
      newId,
    });
    await writeCustomerImport(batches, {
      onProgress(current) {
        // The ref is current at once, the state only with the next render.
        latest.current = current;
        setProgress(current);
      },
    });
  }

  async function confirmCustomerImportUndo({ count, withBalances, hasCompleted, imported }: Undo) {
    const deleted = `Bu aktarımla eklenen ${count} müşteri${withBalances ? ' ve açılış bakiyeleri' : ''} silinir.`;
    const confirmed = await confirmAction({
      title: 'Aktarım geri alınsın mı?',
      text: hasCompleted ? `${deleted} Kayıtlı müşterilere eklenen telefon ve adresler kalır.` : deleted,
      yes: 'Geri al',
    });
    if (!confirmed || !isOpen()) return;
    setUndoing(true);
    try {
      const kept = await undoCustomerImport(imported, repository);
      // Undefined ends it without a message and leaves the page open. 0 is a result of its own, so
      // a test for truth wouldn't do.
      if (kept === undefined) return;
      // Of 10 imported, 0 kept gives the first sentence, 3 kept gives both, and 10 kept only the
      // second.
      const sentences = [
        kept < count && 'Aktarım geri alındı.',
        kept > 0 && `${kept} müşteriye kayıt girildiği için silinmedi; istersen arşive al.`,
      ];
      showSnackMessage(sentences.filter(Boolean).join(' '));
      close();
    } catch (error) {
      console.error('Aktarım geri alınamadı: ', error);
      showSnackMessage('Geri alınamadı; internet bağlantısını kontrol et.');
    } finally {
      // Needed after the early return and a failure too, or the page would stay held in the
      // running view.
      setUndoing(false);
    }
  }

  function takeBackEarlier({ unchangedIds }: LastCustomerImport) {
    // Gives the count without repeated ids and a quick lookup among the receivables. While those
    // have no value, the question doesn't mention balances.
    const meant = new Set(unchangedIds);
    return confirmCustomerImportUndo({
      count: meant.size,
      hasCompleted: false,
      withBalances: receivableJobs.value?.some(({ musteriId }) => meant.has(musteriId)) === true,
      imported: () => unchangedIds,
    });
  }

  function content() {
    // Has to stand before the progress: that of a finished import is still set during its undo,
    // and would show the outcome instead.
    if (isUndoing) return <CustomerImportRunning />;
    if (progress?.state === 'runs') return <CustomerImportRunning progress={progress} />;
    if (progress) {
      return (
        <CustomerImportDone
          progress={progress}
          debts={debts}
          leftOutTexts={leftOutTexts}
          busy={busy}
          onClose={() => close()}
          onUndo={() =>
            runOnce(() =>
              confirmCustomerImportUndo({
                count: progress.customerIds.length,
                withBalances: debts.length > 0,
                hasCompleted: progress.completed > 0,
                imported: () => arrivedCustomers(latest.current ?? progress),
              }),
            )
          }
        />
      );
    }
    // Choosing a file also waits for the existing customers, since the rows are built against
    // them.
    const choice = { busy: busy || !existing, message, onChooseFile: () => runOnce(chooseFile) };
    if (!file || !existing) {
      const last = lastCustomerImport(existing ?? [], now);
      return (
        <CustomerImportStart {...choice} mayWriteBalances={mayWriteBalances}>
          {last && (
            <LastImportCard
              last={last}
              now={now}
              busy={busy}
              onTakeBack={() => runOnce(() => takeBackEarlier(last))}
            />
          )}
        </CustomerImportStart>
      );
    }
    return (
      <CustomerFileView
        {...choice}
        file={file}
        existing={existing}
        mayWriteBalances={mayWriteBalances}
        onChanged={(change) => setFile({ ...file, ...change })}
        onImport={(wanted, texts) => {
          // Kept here because the file view that made the texts is gone by the time the outcome
          // shows them.
          setLeftOutTexts(texts);
          runOnce(() => runCustomerImport(wanted));
        }}
      />
    );
  }
  return (
    <>
      <TopBar title="Excel'den müşteri aktar" isHeld={isRunning} />
      {content()}
    </>
  );
}
