/*
 * Renders a warning for one cancelled job, with its leftover lines and a button that starts their
 * return. The button passes the job and its lines along with the custody, so the sheet opens with
 * those quantities filled in and the stored return carries the job's id.
 */
import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { formatDayMonth } from '#/kit/text/dates';
import { Note } from '#/kit/views/Note';
import { MaterialLineRows } from '#/materials/MaterialLineRow';
import { recordLeftoverReturn } from '#/materials/technician/recordLeftoverReturn';
import type { AppointmentRecord } from '#/model/appointment';
import type { MaterialLine } from '#/model/materialLine';
import type { StockCustodyRecord } from '#/model/stockCustody';
import IconReturn from '~icons/ic/round-assignment-return';
import styles from './sections.module.css';

interface CancelledJobMaterialProps {
  job: AppointmentRecord;
  lines: readonly MaterialLine[];
  /**
   * The whole custody, not just this job's share: the sheet offers each held line, and prefills
   * only those that match `lines`.
   */
  held: StockCustodyRecord;
}

/** The job won't take place, but its material is in the vehicle. */
export function CancelledJobMaterial({ job, lines, held }: CancelledJobMaterialProps) {
  const { repository } = useAppState();
  return (
    <section className={styles.warning}>
      <b>İş iptal oldu: {job.musteriAd}</b>
      <Note>{formatDayMonth(job.zaman)} · malzemeyi depoya iade et</Note>
      <MaterialLineRows lines={lines} />
      <Button
        variant="contained"
        startIcon={<IconReturn />}
        onClick={() => recordLeftoverReturn(repository, held, { job, lines })}
      >
        Depoya iade et
      </Button>
    </section>
  );
}
