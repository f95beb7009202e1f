import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { transferFields, transferId } from '#/materials/vehicles/transferRequest';
import type { Technician } from '#/materials/vehicles/vehicleInView';
import { linesText } from '#/materials/vehicles/vehicleRows';
import type { StockCustodyRecord } from '#/model/stockCustody';
import type { TeamVehicle } from '#/model/teamVehicle';

/** What a technician still has from before moves into the vehicle that he shares now. */
export async function transferToTeamVehicle(
  repository: DataRepository,
  technician: Technician,
  held: StockCustodyRecord,
  vehicle: TeamVehicle,
): Promise<void> {
  const agreed = await confirmAction({
    title: `${vehicle.ad} aracına aktarılsın mı?`,
    text: `${linesText(held.lines)}. ${technician.ad} ustanın kendi aracından düşer, ${vehicle.ad} aracına girer; araçtaki her usta kullanır. Depoya gitmez, stok değişmez.`,
    yes: 'Aktar',
    destructive: false,
  });
  if (!agreed) return;
  const path = repository.path('malzemeTalepleri', transferId(held));
  const set = transferFields(technician, held.lines, vehicle, repository.actorName, new Date());
  trackPendingWrite([{ path, set }], 'Aktarma');
  showSnackMessage(`Malzeme ${vehicle.ad} aracına aktarılıyor.`);
}
