import Button from '@mui/material/Button';
import { Card } from '#/kit/frames/Card';
import { formatTimeHm } from '#/kit/text/dates';
import type { StockUpload } from '#/reports/import/stock/stockUploads';
import IconUndo from '~icons/ic/round-undo';
import styles from './StockImportPage.module.css';

interface LastUploadCardProps {
  upload: StockUpload;
  busy: boolean;
  onTakeBack: () => void;
}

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

export const MovedCardsNote = ({ moved }: { moved: number }) =>
  moved > 0 && (
    <span className={styles.more}>{moved} kartın yüklemeden sonra hareketi var; onlar geri alınmaz.</span>
  );
