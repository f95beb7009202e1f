import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import { useState } from 'react';
import { PhotoFrame } from '#/data/photos/PhotoFrame';
import { PhotoImage } from '#/data/photos/PhotoImage';
import { StoredPhoto } from '#/data/photos/StoredPhoto';
import { mostJobPhotos } from '#/data/photos/takeJobPhoto';
import { useJobPhotos } from '#/field/photos/useJobPhotos';
import { IconAction } from '#/kit/controls/IconAction';
import { useBusy } from '#/kit/controls/useBusy';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { usePage } from '#/kit/pages/usePage';
import type { JobRecord } from '#/model/job';
import type { JobPhoto } from '#/model/jobPhoto';
import IconCamera from '~icons/ic/outline-add-a-photo';
import IconDelete from '~icons/ic/outline-delete';
import styles from './JobPhotoPage.module.css';

const kinds = {
  once: { choice: 'İşten önce', label: 'Önce' },
  sonra: { choice: 'İşten sonra', label: 'Sonra' },
} as const;

/** How it looked before the work, and after it. */
export function JobPhotoPage({ job }: { job: JobRecord }) {
  const { photos, uploads, count, add, remove, retry } = useJobPhotos(job);
  const [kind, setKind] = useState<JobPhoto['tur']>('once');
  const [adding, runOnce] = useBusy();
  const { close } = usePage();
  useLeaveGuard({ holds: () => uploads.length > 0, refused: leaveUploads });

  /** They are on no phone's disk and in no record yet. */
  async function leaveUploads() {
    if (uploads.some(({ failed }) => !failed)) {
      return showSnackMessage('Fotoğraf yükleniyor, birazdan çıkabilirsin.');
    }
    const leaves = await confirmAction({
      title: 'Fotoğraf yüklenemedi; çıkılsın mı?',
      text: 'Çıkarsan fotoğraf kaybolur. Beklersen internet gelince kendisi yüklenir.',
      yes: 'Çık',
    });
    if (leaves) close();
  }

  return (
    <>
      <TopBar title={`Fotoğraflar (${count}/${mostJobPhotos})`} />
      <PageWidthBox>
        <div className={styles.body}>
          <ToggleButtonGroup
            exclusive
            fullWidth
            aria-label="Yeni fotoğraf"
            value={kind}
            onChange={(_, chosen) => chosen && setKind(chosen)}
          >
            <ToggleButton value="once">{kinds.once.choice}</ToggleButton>
            <ToggleButton value="sonra">{kinds.sonra.choice}</ToggleButton>
          </ToggleButtonGroup>
          <p className={styles.note}>
            Yeni fotoğraf "{kinds[kind].choice}" olarak eklenir. Fotoğraflar yalnız sende ve ekibinde görünür;
            istersen servis formuna eklenir.
          </p>
          <div className={styles.photos}>
            {photos.map((photo) => (
              <PhotoFrame
                key={photo.yol || photo.id}
                path={photo.yol}
                label={kinds[photo.tur].label}
                removal={<IconAction label="Sil" icon={IconDelete} onClick={() => remove(photo)} />}
              >
                <StoredPhoto path={photo.yol} label={kinds[photo.tur].label} />
              </PhotoFrame>
            ))}
            {uploads.map(({ photo, bytes, failed }) => (
              <PhotoFrame
                key={photo.yol}
                path={photo.yol}
                label={kinds[photo.tur].label}
                upload={failed ? 'failed' : 'running'}
                onRetry={() => retry(photo)}
              >
                <PhotoImage bytes={bytes} label={kinds[photo.tur].label} className={styles.upload} />
              </PhotoFrame>
            ))}
            {count < mostJobPhotos && (
              <button
                type="button"
                className={styles.add}
                disabled={adding}
                onClick={() => runOnce(() => add(kind))}
              >
                <IconCamera width={28} height={28} aria-hidden />
                Fotoğraf ekle
              </button>
            )}
          </div>
        </div>
      </PageWidthBox>
    </>
  );
}
