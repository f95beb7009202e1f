/*
 * Renders up to three sections from one derived material object: what the vehicle holds, what is
 * still booked on the technician himself, and what is missing. The first two can each start a
 * return, and each passes its own custody record, because that record's id decides which holder
 * the material leaves. The missing lines are for display only.
 */
import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { Note } from '#/kit/views/Note';
import { MaterialLineRow, MaterialLineRows } from '#/materials/MaterialLineRow';
import { recordLeftoverReturn } from '#/materials/technician/recordLeftoverReturn';
import type { vehicleMaterial } from '#/materials/technician/vehicleMaterial';
import IconReturn from '~icons/ic/round-assignment-return';
import styles from './sections.module.css';

interface HeldMaterialProps {
  /**
   * Taken from the function's return type, so this prop follows when vehicleMaterial changes its
   * result.
   */
  material: ReturnType<typeof vehicleMaterial>;
  /**
   * Changes the wording only. Which custody is shown and returned from is already settled by
   * `material.held`.
   */
  isTeamVehicle: boolean;
}

/** What lies in the vehicle, and what it should carry besides. */
export function HeldMaterial({ material, isTeamVehicle }: HeldMaterialProps) {
  // leftOfCancelledJobs isn't shown here. It goes to the general return as its last argument, so
  // that a return started without naming a job can still be matched to a cancelled one. As no job
  // is named up front, the sheet opens with blank quantities. The return from ownHeld gets no such
  // list and is therefore stored without a job.
  const { held, ownHeld, missing, leftOfCancelledJobs } = material;
  const { repository } = useAppState();
  return (
    <>
      <section className={styles.section}>
        <SectionHeading
          title={isTeamVehicle ? 'Ekip aracındaki malzeme' : 'Aracımdaki malzeme'}
          trailing={
            <Button
              startIcon={<IconReturn />}
              disabled={held.lines.length === 0}
              onClick={() => recordLeftoverReturn(repository, held, undefined, leftOfCancelledJobs)}
            >
              İade et
            </Button>
          }
        />
        {held.lines.length === 0 ? (
          <Note>{isTeamVehicle ? 'Araçta malzeme yok.' : 'Üzerinde malzeme yok.'}</Note>
        ) : (
          <div className={styles.rows}>
            {held.lines.map((line) => (
              <MaterialLineRow key={line.stokId ?? `${line.ad} ${line.birim}`} line={line} />
            ))}
          </div>
        )}
        <Note>
          {isTeamVehicle
            ? 'Teslimi onayladığın malzeme ekip aracına girer; araçtaki her usta işinde kullanır ve iade eder.'
            : 'Teslimi onayladığın malzeme aracına girer; işi bitirirken kullandığın düşer, artan kalır.'}
        </Note>
      </section>
      {ownHeld && ownHeld.lines.length > 0 && (
        <section className={styles.warning}>
          <b>Kendi üzerinde kalan</b>
          <Note>
            Ekip aracına geçmeden önce sana teslim edilmişti. Araçtaysa depo ekip aracına aktarır; değilse
            depoya iade et.
          </Note>
          <MaterialLineRows lines={ownHeld.lines} />
          <Button
            variant="outlined"
            startIcon={<IconReturn />}
            onClick={() => recordLeftoverReturn(repository, ownHeld)}
          >
            Depoya iade et
          </Button>
        </section>
      )}
      {missing.length > 0 && (
        <section className={styles.warning}>
          <b>Aracında eksik</b>
          <MaterialLineRows lines={missing} />
          <Note>
            {isTeamVehicle
              ? 'Depo yenileme listesini gönderince hazırlayıp araçtaki bir ustaya teslim eder.'
              : 'Depo yenileme listesini gönderince hazırlayıp sana teslim eder.'}
          </Note>
        </section>
      )}
    </>
  );
}
