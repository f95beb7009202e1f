/*
 * Lists the vehicles with their stock, shared ones first and technicians' own after them, and
 * opens a vehicle's stock page on tap. The screen loads the custody records and then mounts
 * Vehicles, which adds team vehicles, levels, open requests and passive stock cards and has
 * vehicleRows combine them. Custody and team vehicles must both have arrived before rows appear;
 * the levels may follow later. Those with the right to manage vehicles can also start a new shared
 * one from here.
 */
import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchAllCustody, watchTeamVehicles, watchVehicleLevels } from '#/data/materialQueries';
import { byId } from '#/data/streams';
import { useLive } from '#/data/useLive';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { teamVehicleEditorPage, vehicleStockPage } from '#/materials/pages';
import { staffNamesOf } from '#/materials/vehicles/staffNamesOf';
import { VehicleListCard } from '#/materials/vehicles/VehicleListCard';
import { type VehicleRow, vehicleRows } from '#/materials/vehicles/vehicleRows';
import { workingTechnicians } from '#/model/rights';
import type { StockCustodyRecord } from '#/model/stockCustody';
import IconGroups from '~icons/ic/outline-groups';
import IconTruck from '~icons/ic/outline-local-shipping';
import IconAdd from '~icons/ic/round-add';
import styles from './VehicleDepotsScreen.module.css';

/** Every vehicle is a depot of its own: what each one carries, and what it lacks. */
export function VehicleDepotsScreen() {
  // A value wins over an error: once custody has loaded, a later failure leaves the list standing.
  // The error view with its retry appears just when there is nothing to show.
  const custody = useQuery(watchAllCustody);
  return (
    <>
      <TopBar title="Araç depoları" />
      <PageWidthBox>
        {custody.value && <Vehicles custody={custody.value} />}
        {!custody.value &&
          (custody.error ? (
            <ReadErrorView title="Araç depoları yüklenemedi." onRetry={custody.retry} />
          ) : (
            <LoadingView />
          ))}
      </PageWidthBox>
    </>
  );
}

/**
 * Opens the editor without a vehicle, which makes it enter a new one.
 */
const defineVehicle = () => pushScreen(teamVehicleEditorPage, {});

function Vehicles({ custody }: { custody: readonly StockCustodyRecord[] }) {
  const { openMaterialRequests, passiveStockCards } = useAppState();
  const business = useBusiness();
  // Governs both places that offer to define a shared vehicle; the list itself is visible without
  // it.
  const mayManage = useRights().canManageVehicles;
  const teamVehicles = useQuery(watchTeamVehicles);
  // An empty map stands in until the levels arrive, so the list doesn't wait for them. Shortages
  // that depend on levels can therefore show up a moment later than the rows.
  const { value: levels = new Map() } = useQuery(watchVehicleLevels);
  const requests = useLive(openMaterialRequests);
  const archive = useLive(passiveStockCards);
  // Else whoever shares a vehicle would stand there with an empty one of his own.
  const vehicles = teamVehicles.value;
  // Same rule as for custody: the error matters while no vehicles have been loaded, and it must be
  // checked before the loading view, which would otherwise hide it for good.
  if (!vehicles && teamVehicles.error)
    return <ReadErrorView title="Araç depoları yüklenemedi." onRetry={teamVehicles.retry} />;
  if (!vehicles) return <LoadingView />;
  const rows = vehicleRows({
    technicians: workingTechnicians(business),
    staffNames: staffNamesOf(business),
    vehicles,
    custody: byId(custody),
    levels,
    requests,
    archive,
  });
  // The message appears when both groups are empty; a shared vehicle alone is enough to show the
  // list, even if no technician has a row of his own.
  if (rows.own.length + rows.shared.length === 0) {
    return <EmptyState icon={IconTruck} message="Teknik servis departmanında usta yok." />;
  }

  // The way to define a shared vehicle moves with the data. With at least one present it is a
  // small button in that group's heading; with none, an explanation and a wide button stand at the
  // end, so the two never appear together.
  return (
    <div className={styles.body}>
      <p className={styles.note}>
        Her ustanın aracı ayrı bir depo: depodan teslim edilen araca girer, işte kullanılan araçtan düşer. En
        az seviyesinin altına inen kalem yenileme listesine girer.
      </p>
      {rows.shared.length > 0 && (
        <Group
          icon={IconGroups}
          rows={rows.shared}
          heading={
            <SectionHeading
              title="Ekip araçları"
              trailing={
                mayManage && (
                  <Button startIcon={<IconAdd />} onClick={defineVehicle}>
                    Ekip aracı
                  </Button>
                )
              }
            />
          }
        />
      )}
      {rows.own.length > 0 && (
        <Group
          icon={IconTruck}
          rows={rows.own}
          heading={rows.shared.length > 0 && <SectionHeading title="Ustaların araçları" />}
        />
      )}
      {rows.shared.length === 0 && mayManage && (
        <>
          <p className={styles.note}>
            Birden çok usta aynı aracı kullanıyorsa ekip aracı tanımla: depo malzemeyi araca teslim eder,
            araçtaki her usta işinde kullanır.
          </p>
          <Button variant="outlined" fullWidth startIcon={<IconGroups />} onClick={defineVehicle}>
            Ekip aracı tanımla
          </Button>
        </>
      )}
    </div>
  );
}

interface GroupProps {
  icon: typeof IconTruck;
  rows: readonly VehicleRow[];
  /**
   * May also be false, which React renders as nothing: the technicians' group has no heading when
   * it is the sole group.
   */
  heading: ReactNode;
}

/**
 * Hands on the holderId alone when a card is tapped, not the row, so the stock page isn't tied to
 * the figures shown in this list.
 */
function Group({ icon, rows, heading }: GroupProps) {
  return (
    <section>
      {heading}
      {rows.map((vehicle) => (
        <VehicleListCard
          key={vehicle.holderId}
          icon={icon}
          vehicle={vehicle}
          onTap={() => pushScreen(vehicleStockPage, { holderId: vehicle.holderId })}
        />
      ))}
    </section>
  );
}
