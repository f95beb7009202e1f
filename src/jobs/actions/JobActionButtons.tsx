import Button from '@mui/material/Button';
import { mostJobPhotos } from '#/data/photos/takeJobPhoto';
import type { JobAction } from '#/jobs/actions/JobActionSheet';
import type { JobActionRights } from '#/jobs/actions/jobActionRights';
import { formatLira } from '#/kit/text/money';
import { type JobRecord, jobBalanceDue } from '#/model/job';
import IconEvent from '~icons/ic/outline-event';
import IconPayments from '~icons/ic/outline-payments';
import IconPhoto from '~icons/ic/outline-photo-camera';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import styles from './JobActionButtons.module.css';

interface JobActionButtonsProps {
  job: JobRecord;
  rights: JobActionRights;
  onChosen: (action: JobAction) => void;
}

export function JobActionButtons({ job, rights, onChosen }: JobActionButtonsProps) {
  const { mayEdit, mayDelete, mayCancel } = rights;
  const due = jobBalanceDue(job);
  return (
    <div className={styles.actions}>
      {due > 0 && (
        <>
          <Button variant="contained" startIcon={<IconPayments />} onClick={() => onChosen('odeme')}>
            Ödeme al (kalan {formatLira(due)})
          </Button>
          <Button variant="outlined" startIcon={<IconEvent />} onClick={() => onChosen('odemeGunu')}>
            {job.odemeGunu ? 'Ödeme gününü değiştir' : 'Ödeme günü ver'}
          </Button>
        </>
      )}
      {!job.cari && (!job.iptal || job.formNo !== null) && (
        <Button variant="outlined" startIcon={<IconPdf />} onClick={() => onChosen('pdf')}>
          {formLabel(job)}
        </Button>
      )}
      {!job.cari && !job.iptal && (
        <Button variant="outlined" startIcon={<IconPhoto />} onClick={() => onChosen('foto')}>
          {job.fotolar.length > 0 ? `Fotoğraflar (${job.fotolar.length}/${mostJobPhotos})` : 'Fotoğraf ekle'}
        </Button>
      )}
      {(mayEdit || mayDelete || mayCancel) && (
        <div className={styles.pair}>
          {mayEdit && (
            <Button variant="outlined" onClick={() => onChosen('duzenle')}>
              Düzenle
            </Button>
          )}
          {(mayDelete || mayCancel) && (
            <Button variant="outlined" color="error" onClick={() => onChosen(mayDelete ? 'sil' : 'iptal')}>
              {mayDelete ? 'Sil' : 'İptal et'}
            </Button>
          )}
        </div>
      )}
    </div>
  );
}

function formLabel({ formNo, iptal }: JobRecord): string {
  if (formNo === null) return 'Servis formu';
  return `Servis formu (No ${formNo}) · ${iptal ? 'gör' : 'gör / gönder'}`;
}
