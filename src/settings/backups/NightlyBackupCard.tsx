import Button from '@mui/material/Button';
import { watchNightlyBackupStatus } from '#/data/adminQueries';
import { describeServerError } from '#/data/errorTexts';
import { useWatch } from '#/data/useWatch';
import { Card } from '#/kit/frames/Card';
import { useNow } from '#/kit/useNow';
import { localCloud } from '#/platform/deployment';
import {
  isNightlyBackupStale,
  isNightlyBackupTroubled,
  nightlyBackupSummary,
  nightlyBackupTitle,
} from '#/settings/backups/nightlyBackupTexts';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import IconError from '~icons/ic/outline-error-outline';
import IconVerified from '~icons/ic/outline-verified';
import styles from './NightlyBackupCard.module.css';

/** Whether last night's backup of all accounts went well. */
export function NightlyBackupCard() {
  const { value: status, error, retry } = useWatch(watchNightlyBackupStatus, []);
  const now = useNow();
  return (
    <Card>
      <div className={styles.heading}>
        {error || status === undefined ? (
          <IconCloudOff className={styles.waiting} aria-hidden />
        ) : isNightlyBackupTroubled(status, now) ? (
          <IconError className={styles.troubled} aria-hidden />
        ) : (
          <IconVerified className={styles.fine} aria-hidden />
        )}
        <h2 className={styles.title}>
          {error
            ? 'Yedek durumu okunamadı'
            : status === undefined
              ? 'Yedek durumu okunuyor…'
              : nightlyBackupTitle(status)}
        </h2>
        {!!error && <Button onClick={retry}>Yeniden dene</Button>}
      </div>
      {!!error && <p className={styles.about}>{describeServerError(error)}</p>}
      {status && (
        <>
          {status.tarih && <p className={styles.summary}>{nightlyBackupSummary(status)}</p>}
          {status.kalan > 0 && (
            <p className={styles.summary}>
              {status.kalan} hesaba süre yetmedi; bir sonraki gece önce onlar yedeklenir.
            </p>
          )}
          {status.tarih && isNightlyBackupStale(status, now) && (
            <p className={styles.problem}>Gece yedeği 30 saatten eski. Sunucu günlüğüne bakılmalı.</p>
          )}
          {[...new Set(status.hatalar)].map((problem) => (
            <p key={problem} className={styles.problem}>
              {problem}
            </p>
          ))}
        </>
      )}
      <p className={styles.about}>
        Her gece 03:00'te her hesap ayrı dosyaya yedeklenir: çalışanları, müşterileri, işleri, kasası,
        fotoğrafları. Gece yedekleri 30 gün, ayın 1'indekiler 12 ay saklanır; hesap silinmeden hemen önce
        alınan yedek 12 ay kalır.{' '}
        {localCloud()
          ? 'Hepsi sunucunun kendi diskindedir; BACKUP_DIR ayarı her gece başka bir diske de kopyalar.'
          : "Ayrıca Google'ın kendi yedeği bütün veritabanını tutar: günlük 30 gün, haftalık 14 hafta, son 7 gün dakika dakika."}
      </p>
    </Card>
  );
}
