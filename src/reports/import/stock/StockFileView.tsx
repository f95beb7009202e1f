import Button from '@mui/material/Button';
import LinearProgress from '@mui/material/LinearProgress';
import { Problem } from '#/kit/views/Problem';
import { StatusNote } from '#/kit/views/StatusNote';
import { FileWarning, UnreadSheets } from '#/reports/import/FileWarning';
import { StockImportColumnPanel } from '#/reports/import/stock/StockImportColumnPanel';
import { NewCardsPreview, WrongRows } from '#/reports/import/stock/StockPreview';
import { mayLackPrices, type StockColumn, stockColumnQuestion } from '#/reports/import/stock/stockColumns';
import { newCardsOf, type StockFile } from '#/reports/import/stock/stockFile';
import styles from './StockImportPage.module.css';

interface StockFileViewProps {
  file: StockFile;
  /** How many of its cards the server has; undefined while none are sent. */
  uploaded: number | undefined;
  busy: boolean;
  onAssigned: (column: number, role: StockColumn) => void;
  onUpload: () => void;
}

/** What the chosen file would bring into the stock. */
export function StockFileView({ file, uploaded, busy, onAssigned, onUpload }: StockFileViewProps) {
  const { fileName, table, filledSheets, headerRow, roles, rows } = file;
  const cards = newCardsOf(file);
  const withoutQuantity = cards.filter(({ miktar }) => miktar === 0).length;
  const question = stockColumnQuestion(table[headerRow] ?? [], roles);
  const known = rows.filter(({ state }) => state === 'varOlan').length;
  const wrong = rows.filter((row) => row.state === 'hatali');
  const converted = rows.filter((row) => row.state === 'yeni' && row.vatNote).length;

  return (
    <>
      <b className={styles.fileName}>{fileName}</b>
      <div className={styles.notes}>
        <StatusNote tone="tamam">{cards.length} yeni kart</StatusNote>
        {withoutQuantity > 0 && <StatusNote tone="bilgi">{withoutQuantity} kart 0 adetle açılır</StatusNote>}
        {known > 0 && <StatusNote tone="bilgi">{known} stokta var, atlanır</StatusNote>}
        {wrong.length > 0 && <StatusNote tone="uyari">{wrong.length} hatalı</StatusNote>}
      </div>
      <UnreadSheets filledSheets={filledSheets} />
      {question && <FileWarning>{question}</FileWarning>}
      {!roles.includes('ad') && (
        <Problem>
          Ürün adı sütunu tanınmadı. Aşağıdaki "Sütunlar"dan ürün adlarının olduğu sütunu "Ürün adı" yap.
        </Problem>
      )}
      <StockImportColumnPanel
        key={fileName}
        file={file}
        startsOpen={question !== '' || !roles.includes('ad') || mayLackPrices(table, file)}
        onAssigned={onAssigned}
      />
      {converted > 0 && (
        <p className={styles.more}>
          {converted} satırda eski KDV oranı yenisine çevrildi (%18 → %20, %8 → %10).
        </p>
      )}
      <NewCardsPreview cards={cards} />
      <WrongRows rows={wrong} />
      {uploaded !== undefined && uploaded > 0 && (
        <LinearProgress
          variant="determinate"
          value={(100 * uploaded) / cards.length}
          aria-label="Yüklenen kartlar"
        />
      )}
      <Button variant="contained" disabled={busy || cards.length === 0} onClick={onUpload}>
        {uploaded === undefined ? `${cards.length} kartı yükle` : `Yükleniyor (${uploaded}/${cards.length})…`}
      </Button>
    </>
  );
}
