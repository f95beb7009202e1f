/*
 * Shows the quantities used on a job in two groups, the delivered material and what was taken from
 * the vehicle, and lets both be corrected. The rows come ready from `finish`, with their text and
 * their check; what is typed goes back into the form through `change`, from which the caller
 * derives `finish` again. Delivered lines are fixed and only their quantity changes, while vehicle
 * lines can be added and removed. The two are stored differently: delivered quantities by request
 * and line number, vehicle lines as a list in the form.
 */
import Button from '@mui/material/Button';
import type { FinishForm } from '#/field/finish/finishForm';
import type { Finish } from '#/field/finish/finishState';
import { pickVehicleMaterial } from '#/field/finish/pickVehicleMaterial';
import { QuantityRow } from '#/field/finish/QuantityRow';
import { vehicleChoices } from '#/field/finish/usedMaterial';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatQuantityAndUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { Note } from '#/kit/views/Note';
import IconAdd from '~icons/ic/round-add';
import styles from './sections.module.css';

interface MaterialSectionsProps {
  finish: Finish;
  uid: string;
  change: (changes: (form: FinishForm) => Partial<FinishForm>) => void;
}

/** What was delivered for this job, and what came out of the vehicle besides. */
export function MaterialSections({ finish, uid, change }: MaterialSectionsProps) {
  const { delivered, vehicle, material } = finish;
  const typeUsed = (requestId: string, index: number, typed: string) =>
    change(({ used }) => ({ used: { ...used, [requestId]: { ...used[requestId], [index]: typed } } }));

  // The choices are worked out with the lines already in the form. A picked line starts with the
  // text 1, to be corrected in its row; without a pick the form stays as it is.
  async function addFromVehicle() {
    const line = await pickVehicleMaterial(vehicleChoices(material, finish.form.vehicle, uid));
    if (line) change((form) => ({ vehicle: [...form.vehicle, { line, typed: '1' }] }));
  }

  // What is left is told only where it is below the delivered amount: 3 of 5 is mentioned, 5 of 5
  // isn't. The vehicle group also stays while the form has lines of it, so they can be removed
  // even if the vehicle's list is empty. Its rows are changed and removed by position, which is
  // why `finish.vehicle` must keep the order of `form.vehicle`.
  return (
    <>
      {delivered.length > 0 && (
        <section className={styles.section}>
          <SectionHeading title="Kullandığın malzeme" />
          {delivered.some(({ takenBy }) => takenBy === undefined) && (
            <Note>
              Teslim aldığın kadar yazılı. Artan varsa düşür; artan aracında kalır, depoya iade edersin.
            </Note>
          )}
          {delivered.map(({ requestId, index, line, left, takenBy, typed, check }) => (
            <QuantityRow
              key={`${requestId} ${index}`}
              line={line}
              detail={joinNonBlankWithDot([
                `${takenBy ? `${takenBy} teslim aldı` : 'Teslim'}: ${formatQuantityAndUnit(line.miktar, line.birim)}`,
                left < line.miktar ? `Aracında kalan: ${formatQuantityAndUnit(left, line.birim)}` : '',
              ])}
              typed={typed}
              check={check}
              onType={(text) => typeUsed(requestId, index, text)}
            />
          ))}
        </section>
      )}
      {(vehicle.length > 0 || (material.vehicle?.lines.length ?? 0) > 0) && (
        <section className={styles.section}>
          <SectionHeading
            title="Araçtan kullandığın"
            trailing={
              <Button startIcon={<IconAdd />} onClick={addFromVehicle}>
                Araçtan ekle
              </Button>
            }
          />
          <Note>Aracındaki malzemeyi kullandıysan ekle; aracından düşer.</Note>
          {vehicle.map(({ line, free, typed, check }, row) => (
            <QuantityRow
              key={line.stokId ?? `${line.ad} ${line.birim}`}
              line={line}
              detail={`Araçta: ${formatQuantityAndUnit(free, line.birim)}`}
              typed={typed}
              check={check}
              onType={(text) =>
                change((form) => ({
                  vehicle: form.vehicle.map((use, index) => (index === row ? { ...use, typed: text } : use)),
                }))
              }
              action={
                <Button
                  size="small"
                  className={styles.removeLine}
                  aria-label={`${line.ad}: kaldır`}
                  onClick={() =>
                    change((form) => ({ vehicle: form.vehicle.filter((_, index) => index !== row) }))
                  }
                >
                  Kaldır
                </Button>
              }
            />
          ))}
        </section>
      )}
    </>
  );
}
