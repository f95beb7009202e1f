import Button from '@mui/material/Button';
import { type ReactNode, useState } from 'react';
import { useAppState } from '#/account/appState';
import { newId } from '#/data/query';
import { useLive } from '#/data/useLive';
import { useBusy } from '#/kit/controls/useBusy';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { usePage } from '#/kit/pages/usePage';
import { useNow } from '#/kit/useNow';
import { Problem } from '#/kit/views/Problem';
import { isTakenBack } from '#/model/stockCard';
import { salePricesHoldVat, type UserRecord } from '#/model/user';
import { shareStockImportTemplate } from '#/reports/import/importTemplates';
import { importFileErrorText, pickImportTable } from '#/reports/import/pickImportTable';
import { StockFileView } from '#/reports/import/stock/StockFileView';
import { assignStockColumn, detectStockColumns, type StockColumn } from '#/reports/import/stock/stockColumns';
import { checkedStockFile, newCardsOf, type StockFile } from '#/reports/import/stock/stockFile';
import {
  holdsAll,
  lastStockUploadToday,
  type StockUpload,
  stockUpload,
} from '#/reports/import/stock/stockUploads';
import { LastUploadCard, UploadedCard } from '#/reports/import/stock/uploadCards';
import { undoStockUpload, writeStockImportBatch } from '#/reports/import/stock/writeStockImportBatch';
import IconDownload from '~icons/ic/round-download';
import IconUpload from '~icons/ic/round-upload-file';
import styles from './StockImportPage.module.css';

const most = { rows: 2000, message: 'En çok 2000 satır yüklenir; dosyayı ikiye böl.' };

/** "Excel'den stok yükle": a whole stock list at once, and back again on the same day. */
export function StockImportPage() {
  const { repository, activeStockCards, passiveStockCards } = useAppState();
  const { close, isOpen } = usePage();
  const active = useLive(activeStockCards);
  const passive = useLive(passiveStockCards);
  const now = useNow();
  const [uploadId] = useState(newId);
  const [file, setFile] = useState<StockFile>();
  /** What the server has of this page's uploads. */
  const [written, setWritten] = useState<ReadonlySet<string>>(new Set());
  /** The list follows a moment later: until then these would be offered once more. */
  const [takenBack, setTakenBack] = useState<ReadonlySet<string>>(new Set());
  const [stage, setStage] = useState<'choice' | 'uploading' | 'done'>('choice');
  const [message, setMessage] = useState('');
  const [busy, runOnce] = useBusy();

  const existing = () =>
    [...(activeStockCards.value ?? []), ...passiveStockCards.value].filter(
      (card) => !takenBack.has(card.id) && !isTakenBack(card),
    );

  async function chooseFile() {
    setMessage('');
    try {
      const picked = await pickImportTable(most);
      if (picked) setFile(checkedStockFile({ ...picked, ...detectStockColumns(picked.table) }, existing()));
    } catch (error) {
      setMessage(importFileErrorText(error));
    }
  }

  function changeStockImportColumn(column: number, role: StockColumn) {
    if (!file || busy) return;
    setFile(checkedStockFile({ ...file, roles: assignStockColumn(file.roles, column, role) }, existing()));
  }

  async function uploadStockImport(chosen: StockFile) {
    // Also those whose answer was lost with the connection.
    const known = existing().filter(({ aktarimId }) => aktarimId === uploadId);
    const arrived = new Set([...written, ...known.map(({ id }) => id)]);
    setStage('uploading');
    setMessage('');
    try {
      await writeStockImportBatch({
        // After an interruption only the rest: somebody may have used the others by now.
        cards: newCardsOf(chosen).filter(({ id }) => !arrived.has(id)),
        uploadId,
        repository,
        onWritten(cards) {
          for (const { id } of cards) arrived.add(id);
          setWritten(new Set(arrived));
        },
      });
      setStage('done');
    } catch {
      setStage('choice');
      setMessage(
        `${arrived.size} kart açıldı, kalanı yazılamadı. İnternet gelince yeniden dene ya da geri al.`,
      );
    }
  }

  async function confirmStockUploadUndo({ id, untouched }: StockUpload) {
    const confirmed = await confirmAction({
      title: 'Yükleme geri alınsın mı?',
      text: `${untouched.length} kartın açılış miktarı sıfırlanır ve kartlar arşive alınır (kart silinmez; hareket defterinde ters kayıt kalır).`,
      yes: 'Geri al',
    });
    if (!confirmed || !isOpen()) return;
    try {
      // Somebody may have taken goods while the question stood there.
      const cards = stockUpload(activeStockCards.value ?? [], id)?.untouched ?? [];
      await undoStockUpload(cards, repository);
      setTakenBack(new Set([...takenBack, ...cards.map((card) => card.id)]));
      setStage('choice');
      setFile(undefined);
      setWritten(new Set());
      showSnackMessage('Yükleme geri alındı.');
    } catch {
      showSnackMessage('Geri alınamadı; internet gelince yeniden dene.');
    }
  }

  if (stage === 'done') {
    const done = stockUpload(active ?? [], uploadId);
    const isAllKnown = holdsAll([...(active ?? []), ...passive], written);
    return (
      <StockImportFrame>
        <UploadedCard
          count={written.size}
          moved={done?.moved ?? 0}
          onTakeBack={
            done && isAllKnown && !busy ? () => runOnce(() => confirmStockUploadUndo(done)) : undefined
          }
        />
        <Button variant="contained" onClick={() => close()}>
          Stoğa dön
        </Button>
      </StockImportFrame>
    );
  }

  const offered = active?.filter(({ id }) => !takenBack.has(id)) ?? [];
  const last = file ? undefined : lastStockUploadToday(offered, now);
  const uploaded = file && newCardsOf(file).filter(({ id }) => written.has(id)).length;
  return (
    <StockImportFrame>
      {last && (
        <LastUploadCard
          upload={last}
          busy={busy}
          onTakeBack={() => runOnce(() => confirmStockUploadUndo(last))}
        />
      )}
      <p className={styles.about}>
        Stok listeni Excel ya da CSV dosyasıyla bir kerede yükle. Sütunlar: ürün adı, stok kodu, barkod,
        marka, model, kategori, birim, miktar, {priceColumns(repository.business)}, KDV, uyarı sınırı. Yalnız
        ürün adı zorunlu.
      </p>
      <div className={styles.buttons}>
        <Button variant="outlined" startIcon={<IconDownload />} onClick={shareStockImportTemplate}>
          Boş şablonu indir
        </Button>
        {/* Without the stock's own list every row would look new. */}
        <Button
          variant={file ? 'outlined' : 'contained'}
          startIcon={<IconUpload />}
          disabled={busy || !active}
          onClick={() => runOnce(chooseFile)}
        >
          {file ? 'Başka dosya seç' : 'Dosya seç'}
        </Button>
      </div>
      {file && (
        <StockFileView
          file={file}
          uploaded={stage === 'uploading' ? uploaded : undefined}
          busy={busy}
          onAssigned={changeStockImportColumn}
          onUpload={() => runOnce(() => uploadStockImport(file))}
        />
      )}
      <Problem>{message}</Problem>
    </StockImportFrame>
  );
}

const StockImportFrame = ({ children }: { children: ReactNode }) => (
  <>
    <TopBar title="Excel'den stok yükle" />
    <PageWidthBox>
      <div className={styles.body}>{children}</div>
    </PageWidthBox>
  </>
);

function priceColumns(business: UserRecord): string {
  const bought = business.isletme ? 'KDV hariç' : 'KDV dahil';
  const sold = salePricesHoldVat(business) ? 'KDV dahil' : 'KDV hariç';
  return bought === sold
    ? `alış ve satış fiyatı (${sold})`
    : `alış fiyatı (${bought}), satış fiyatı (${sold})`;
}
