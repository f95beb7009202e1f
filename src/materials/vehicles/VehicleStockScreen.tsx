import Button from '@mui/material/Button';
import { useRef } from 'react';
import { useAppState, useRights } from '#/account/appState';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { MaterialLineRow } from '#/materials/MaterialLineRow';
import { teamVehicleEditorPage, vehicleLevelsPage } from '#/materials/pages';
import { MovementCard } from '#/materials/vehicles/MovementCard';
import { RestockSection } from '#/materials/vehicles/RestockSection';
import { TeamVehiclePanel } from '#/materials/vehicles/TeamVehiclePanel';
import { takeBackMaterial } from '#/materials/vehicles/takeBackMaterial';
import { transferToTeamVehicle } from '#/materials/vehicles/transferToTeamVehicle';
import { useVehicleStock, type VehicleStock } from '#/materials/vehicles/useVehicleStock';
import type { Technician, VehicleInView } from '#/materials/vehicles/vehicleInView';
import { levelNoteForLine } from '#/model/restock';
import IconInventory from '~icons/ic/outline-inventory-2';
import IconTruck from '~icons/ic/outline-local-shipping';
import IconReturn from '~icons/ic/round-assignment-return';
import IconHistory from '~icons/ic/round-history';
import IconSwap from '~icons/ic/round-swap-horiz';
import IconTune from '~icons/ic/round-tune';
import styles from './VehicleStockScreen.module.css';

/** One vehicle: what lies in it, what it lacks, and what went in and out. */
export function VehicleStockScreen({ holderId }: { holderId: string }) {
  const { vehicle, stock, hasFailed, retry, ...known } = useVehicleStock(holderId);
  return (
    <>
      <TopBar title={vehicle ? `${vehicle.name} · ${vehicle.isShared ? 'ekip aracı' : 'araç'}` : 'Araç'} />
      <PageWidthBox>
        {vehicle === null && <EmptyState icon={IconTruck} message="Bu ekip aracı kaldırıldı." />}
        {vehicle && stock && <Content vehicle={vehicle} stock={stock} {...known} />}
        {vehicle !== null &&
          !stock &&
          (hasFailed ? <ReadErrorView title="Araç açılamadı" onRetry={retry} /> : <LoadingView />)}
      </PageWidthBox>
    </>
  );
}

interface ContentProps {
  vehicle: VehicleInView;
  stock: VehicleStock;
  isCustodyKnown: boolean;
  areLevelsKnown: boolean;
}

function Content({ vehicle, stock, isCustodyKnown, areLevelsKnown }: ContentProps) {
  const { canManageVehicles: mayManage, managesStock } = useRights();
  const { custody, levels, movements } = stock;
  const editVehicle =
    vehicle.isShared && mayManage && isCustodyKnown
      ? () => pushScreen(teamVehicleEditorPage, { vehicle: vehicle.vehicle, custody })
      : undefined;
  const { holderId, name } = vehicle;
  const isFormer = !vehicle.isShared && vehicle.isFormer;

  return (
    <div className={styles.body}>
      {vehicle.isShared && <TeamVehiclePanel vehicle={vehicle.vehicle} onEdit={editVehicle} />}
      {isFormer && (
        <p className={styles.note}>{name} artık usta değil. Burada üzerinde kalan malzeme görünür.</p>
      )}
      {!vehicle.isShared && <LeftBehind vehicle={vehicle} stock={stock} mayManage={mayManage} />}
      <section>
        <SectionHeading
          title="Araçtaki malzeme"
          trailing={
            managesStock &&
            !isFormer &&
            areLevelsKnown && (
              <Button
                startIcon={<IconTune />}
                onClick={() => pushScreen(vehicleLevelsPage, { holderId, name, custody, levels })}
              >
                Seviyeler
              </Button>
            )
          }
        />
        {!custody?.lines.length && <IconNoticeRow icon={IconInventory} message="Araçta malzeme yok." />}
        {custody?.lines.map((line, index) => (
          <MaterialLineRow
            key={`${line.stokId ?? line.ad} ${index}`}
            line={line}
            note={levelNoteForLine(levels, line)}
          />
        ))}
        {isFormer && managesStock && <TakeBack technician={vehicle.technician} stock={stock} />}
      </section>
      {!isFormer && <RestockSection vehicle={vehicle} stock={stock} />}
      <section>
        <SectionHeading title="Hareketler" />
        {movements.length === 0 && (
          <IconNoticeRow icon={IconHistory} message="Henüz teslim ya da iade yok." />
        )}
        {movements.map((request) => (
          <MovementCard key={request.id} request={request} isShared={vehicle.isShared} />
        ))}
      </section>
    </div>
  );
}

interface LeftBehindProps {
  vehicle: Extract<VehicleInView, { isShared: false }>;
  stock: VehicleStock;
  mayManage: boolean;
}

/**
 * Who has left, or does something else now, can't send back what he has: the depot does it for him. Whoever still
 * works with it returns it himself, or his jobs couldn't book what they use.
 */
function TakeBack({ technician, stock: { movable } }: { technician: Technician; stock: VehicleStock }) {
  const { repository } = useAppState();
  const latest = useRef(movable);
  latest.current = movable;
  if (!movable?.lines.length) return null;
  return (
    <Button
      className={styles.takeBack}
      variant="outlined"
      fullWidth
      startIcon={<IconReturn />}
      onClick={() => takeBackMaterial(repository, technician, () => latest.current ?? movable)}
    >
      Depoya geri al
    </Button>
  );
}

/** He works from a team's vehicle now; what he had before waits to be moved there. */
function LeftBehind({ vehicle, stock: { movable }, mayManage }: LeftBehindProps) {
  const { repository } = useAppState();
  const { sharedVehicle, technician } = vehicle;
  if (!sharedVehicle) return null;
  return (
    <div className={styles.leftBehind}>
      <p>
        {technician.ad} şimdi {sharedVehicle.ad} aracında. Burada ondan önce kendisine teslim edilen malzeme
        görünür.
      </p>
      {mayManage && movable && movable.lines.length > 0 && (
        <Button
          variant="outlined"
          fullWidth
          startIcon={<IconSwap />}
          onClick={() => transferToTeamVehicle(repository, technician, movable, sharedVehicle)}
        >
          {sharedVehicle.ad} aracına aktar
        </Button>
      )}
    </div>
  );
}
