/*
 * Shows which materials a vehicle lacks and lets someone with stock rights send that list to the
 * depot. The shortages arrive ready-made in stock; this component chooses between a hint to set
 * levels, an all-clear notice and the list itself. Sending reads the shortages through a ref, so
 * it follows updates that arrive after the click.
 */
import Button from '@mui/material/Button';
import { useRef } from 'react';
import { useAppState, useRights } from '#/account/appState';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { StatusNote } from '#/kit/views/StatusNote';
import { MaterialLineRow } from '#/materials/MaterialLineRow';
import { sendVehicleRestockList } from '#/materials/vehicles/sendVehicleRestockList';
import type { VehicleStock } from '#/materials/vehicles/useVehicleStock';
import type { VehicleInView } from '#/materials/vehicles/vehicleInView';
import { vehicleQuantityOf } from '#/model/restock';
import IconCheck from '~icons/ic/outline-check-circle';
import IconSend from '~icons/ic/round-send';
import IconTune from '~icons/ic/round-tune';
import styles from './RestockSection.module.css';

/** What the vehicle lacks against its levels. */
export function RestockSection({ vehicle, stock }: { vehicle: VehicleInView; stock: VehicleStock }) {
  const { repository } = useAppState();
  const { managesStock } = useRights();
  const { custody, missing, hasLevels, isSomethingOnItsWay } = stock;
  // Rewritten on every render. The click handler passes a function that reads this ref, so a list
  // asked for later, after new data has come in, is the one last rendered and not the one captured
  // at the click.
  const latest = useRef(missing);
  latest.current = missing;
  // Without levels nothing can be called missing, so an empty list would wrongly read as a full
  // vehicle. Whoever manages stock gets the hint to set them; others see nothing.
  if (!hasLevels) {
    return managesStock ? (
      <IconNoticeRow
        icon={IconTune}
        message="Aracın en az / en çok seviyesini koyarsan eksilen kalem yenileme listesine otomatik girer."
      />
    ) : null;
  }
  // An empty list has two meanings, told apart by isSomethingOnItsWay: the gaps are already being
  // filled, or nothing is below its minimum. The send button needs both a shortage and the stock
  // right.
  return (
    <section>
      <SectionHeading
        title="Yenileme"
        trailing={missing.length > 0 && <StatusNote tone="uyari">{missing.length} kalem</StatusNote>}
      />
      {missing.length === 0 && (
        <IconNoticeRow
          icon={IconCheck}
          message={
            isSomethingOnItsWay
              ? 'Eksikler yolda (depoda ya da onay bekliyor).'
              : 'Araç tam: en az seviyesinin altında kalem yok.'
          }
        />
      )}
      {missing.map((line) => (
        <MaterialLineRow
          key={line.stokId}
          line={line}
          note={`Araçta ${formatQuantityWithUnit(line.birim, vehicleQuantityOf(custody, line.stokId!))}`}
        />
      ))}
      {missing.length > 0 && managesStock && (
        <Button
          className={styles.send}
          variant="contained"
          fullWidth
          startIcon={<IconSend />}
          onClick={() => sendVehicleRestockList(repository, vehicle, () => latest.current)}
        >
          Depoya yenileme listesi gönder
        </Button>
      )}
    </section>
  );
}
