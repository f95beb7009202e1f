import Button from '@mui/material/Button';
import { TechnicianAvatar } from '#/jobs/views/TechnicianAvatar';
import styles from './cards.module.css';

interface AssigneeCardProps {
  name?: string | undefined;
  /** Something to know or mend about who does it. */
  hint?: string | undefined;
  /** Given to those who may choose. */
  onChoose?: (() => void) | undefined;
}

/** Who does the work. */
export function AssigneeCard({ name, hint, onChoose }: AssigneeCardProps) {
  return (
    <section className={styles.card}>
      <TechnicianAvatar name={name ?? ''} />
      <div className={styles.texts}>
        <b>{name ? `Usta: ${name}` : 'Usta atanmadı'}</b>
        {hint && <span className={styles.warning}>{hint}</span>}
        {!hint && !name && <span className={styles.muted}>Usta seçilince iş onun saha ekranına düşer</span>}
      </div>
      {onChoose && (
        <Button variant={name ? 'text' : 'contained'} onClick={onChoose}>
          {name ? 'Değiştir' : 'Ustaya ver'}
        </Button>
      )}
    </section>
  );
}
