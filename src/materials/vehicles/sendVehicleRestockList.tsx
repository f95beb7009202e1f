import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { SheetAction } from '#/kit/dialogs/SheetAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { compareByNamePlain } from '#/kit/text/order';
import { restockFields } from '#/materials/vehicles/restockRequest';
import type { Technician, VehicleInView } from '#/materials/vehicles/vehicleInView';
import { linesText } from '#/materials/vehicles/vehicleRows';
import type { MaterialLine } from '#/model/materialLine';
import { workingTechnicians } from '#/model/rights';
import IconPerson from '~icons/ic/outline-person';

/** Asks the depot for what a vehicle lacks, as `missingNow` tells it. One of its technicians takes delivery. */
export async function sendVehicleRestockList(
  repository: DataRepository,
  vehicle: VehicleInView,
  missingNow: () => MaterialLine[],
): Promise<void> {
  const lines = missingNow();
  const receiver = vehicle.isShared
    ? await pickRestockReceiver(repository, vehicle.members)
    : vehicle.technician;
  if (!receiver) return;
  const agreed = await confirmAction({
    title: 'Yenileme listesi depoya gitsin mi?',
    text: `${linesText(lines)}. Depo hazırlayıp ${receiver.ad} ustaya teslim eder; usta onaylayınca araca girer.`,
    yes: 'Depoya gönder',
    destructive: false,
  });
  if (!agreed) return;
  // A colleague may have sent the same list meanwhile: the depot would prepare it twice.
  if (linesText(missingNow()) !== linesText(lines)) {
    return showSnackMessage(
      'Araçta eksik olan bu arada değişti; liste gitmedi. Son hâline bakıp yeniden dene.',
    );
  }

  const holderId = vehicle.isShared || vehicle.sharedVehicle ? vehicle.holderId : '';
  const set = restockFields({ lines, receiver, holderId, by: repository.actorName }, new Date());
  trackPendingWrite([{ path: repository.path('malzemeTalepleri', newId()), set }], 'Araç yenileme');
  showSnackMessage('Yenileme listesi depoya gitti.');
}

async function pickRestockReceiver({ business }: DataRepository, members: readonly string[]) {
  const known = workingTechnicians(business)
    .filter(({ uid }) => members.includes(uid))
    .sort(compareByNamePlain);
  if (known.length === 0) return showSnackMessage('Araçta usta yok. Önce ustaları bağla.');
  return known.length === 1 ? known[0] : openDialog(ReceiverSheet, { members: known });
}

interface ReceiverSheetProps {
  members: readonly Technician[];
  close: (receiver?: Technician) => void;
}

const ReceiverSheet = ({ members, close }: ReceiverSheetProps) => (
  <SheetFrame title="Kim teslim alsın?">
    {members.map((member) => (
      <SheetAction key={member.uid} icon={IconPerson} label={member.ad} onTap={() => close(member)} />
    ))}
  </SheetFrame>
);
