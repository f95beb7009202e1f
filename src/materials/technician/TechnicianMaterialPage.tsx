/*
 * Composes the technician's vehicle page from a single derived material object. Until that object
 * exists, the page shows either a loading view or a load error; afterwards the sections stay, and
 * a failed list is reported only in the movement list. Cancelled jobs come as separate warnings,
 * but their returns all draw on the same held custody.
 */
import { useAppState, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { LoadErrorNotice } from '#/kit/views/LoadErrorNotice';
import { LoadingView } from '#/kit/views/LoadingView';
import { CancelledJobMaterial } from '#/materials/technician/CancelledJobMaterial';
import { DeliveriesToConfirm } from '#/materials/technician/DeliveriesToConfirm';
import { HeldMaterial } from '#/materials/technician/HeldMaterial';
import { useVehicleMaterial } from '#/materials/technician/useVehicleMaterial';
import { VehicleMovementList } from '#/materials/technician/VehicleMovementList';
import { WaitingAtDepot } from '#/materials/technician/WaitingAtDepot';
import { TeamVehiclePanel } from '#/materials/vehicles/TeamVehiclePanel';

/** "Aracım": what the technician has with him, and what passes between him and the depot. */
export function TechnicianMaterialPage() {
  const session = useAppState();
  const { id: uid } = useCurrentUser();
  // The banner's value serves only as a flag here: anything other than undefined counts as a
  // failure.
  const listsFailed = useLive(session.readErrorBanner) !== undefined;
  // The rest object holds the loading and failure flags and the reload function for what the
  // server tells about a shared vehicle. They are separate from `material`, which can exist before
  // those movements have arrived.
  const { vehicle, material, ...movements } = useVehicleMaterial();
  // Undefined both while the vehicle is unknown and when there is no team vehicle. It decides on
  // the team panel, the wording and the reload button.
  const teamVehicle = vehicle?.teamVehicle;
  // Retries the failed live subscriptions. Colleagues' movements aren't among them; those are
  // fetched again with reloadVehicleMovements.
  const readAgain = () => session.retryFailedSubscriptions();

  return (
    <>
      <TopBar title="Aracım" />
      <PageWidthBox>
        {!material && !listsFailed && <LoadingView />}
        {!material && listsFailed && <LoadErrorNotice what="aracındaki malzeme" onReload={readAgain} />}
        {material && (
          <PageColumn gap={18}>
            <DeliveriesToConfirm
              requests={material.toConfirm}
              onAnswered={movements.reloadVehicleMovements}
            />
            {material.leftOfCancelledJobs.map(({ job, lines }) => (
              <CancelledJobMaterial key={job.id} job={job} lines={lines} held={material.held} />
            ))}
            {teamVehicle && <TeamVehiclePanel vehicle={teamVehicle} viewerUid={uid} />}
            <HeldMaterial material={material} isTeamVehicle={!!teamVehicle} />
            <WaitingAtDepot requests={material.atDepot} />
            <VehicleMovementList
              requests={material.moved}
              counts={material.counts}
              isLoading={movements.areMovementsLoading}
              hasFailed={listsFailed}
              isOutdated={movements.haveMovementsFailed}
              onRetry={readAgain}
              onReload={teamVehicle ? movements.reloadVehicleMovements : undefined}
            />
          </PageColumn>
        )}
      </PageWidthBox>
    </>
  );
}
