import Button from '@mui/material/Button';
import { Card } from '#/kit/frames/Card';
import { formatTimeHm } from '#/kit/text/dates';
import type { StockUpload } from '#/reports/import/stock/stockUploads';
import IconUndo from '~icons/ic/round-undo';
import styles from './StockImportPage.module.css';

interface UploadedCardProps {
  count: number;
  moved: number;
  /** Not before all new cards are known. */
  onTakeBack: (() => void) | undefined;
}

export const UploadedCard = ({ count, moved, onTakeBack }: UploadedCardProps) => (
  <Card>
    <span className={styles.done}>
      {count} kart açıldı. Açılış miktarları hareket defterine yazıldı; alış fiyatı ortalama maliyetin
      başlangıcı oldu. Yanlışsa bugün bu ekrandan yine geri alabilirsin (sonradan hareket gören kart hariç).
    </span>
    <MovedCardsNote moved={moved} />
    <Button className={styles.undo} startIcon={<IconUndo />} disabled={!onTakeBack} onClick={onTakeBack}>
      Yanlış yükledim, geri al
    </Button>
  </Card>
);

interface LastUploadCardProps {
  upload: StockUpload;
  busy: boolean;
  onTakeBack: () => void;
}

/** Today's, for whoever comes back to it later. */
export function LastUploadCard({ upload, busy, onTakeBack }: LastUploadCardProps) {
  const count = upload.untouched.length;
  return (
    <Card>
      <b>
        Bugün {formatTimeHm(upload.time)} yüklemesi: {count} kart
      </b>
      <MovedCardsNote moved={upload.moved} />
      <Button className={styles.undo} startIcon={<IconUndo />} disabled={busy} onClick={onTakeBack}>
        Son yüklemeyi geri al ({count} kart)
      </Button>
    </Card>
  );
}

const MovedCardsNote = ({ moved }: { moved: number }) =>
  moved > 0 && (
    <span className={styles.more}>{moved} kartın yüklemeden sonra hareketi var; onlar geri alınmaz.</span>
  );
