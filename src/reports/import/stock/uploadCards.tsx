import { formatTimeHm } from '#/kit/text/dates';
import type { StockUpload } from '#/reports/import/stock/stockUploads';
import { TakeBackCard } from '#/reports/import/TakeBackCard';
import styles from './StockImportPage.module.css';

interface UploadedCardProps {
  count: number;
  moved: number;
  /** Not before all new cards are known. */
  onTakeBack: (() => void) | undefined;
}

export const UploadedCard = ({ count, moved, onTakeBack }: UploadedCardProps) => (
  <TakeBackCard note={movedCardsNote(moved)} label="Yanlış yükledim, geri al" onTakeBack={onTakeBack}>
    <span className={styles.done}>
      {count} kart açıldı. Açılış miktarları hareket defterine yazıldı; alış fiyatı ortalama maliyetin
      başlangıcı oldu. Yanlışsa bugün bu ekrandan yine geri alabilirsin (sonradan hareket gören kart hariç).
    </span>
  </TakeBackCard>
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
    <TakeBackCard
      note={movedCardsNote(upload.moved)}
      label={`Son yüklemeyi geri al (${count} kart)`}
      onTakeBack={busy ? undefined : onTakeBack}
    >
      <b>
        Bugün {formatTimeHm(upload.time)} yüklemesi: {count} kart
      </b>
    </TakeBackCard>
  );
}

const movedCardsNote = (moved: number) =>
  moved > 0 && `${moved} kartın yüklemeden sonra hareketi var; onlar geri alınmaz.`;
