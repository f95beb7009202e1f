import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { leftoverReturnFields } from '#/materials/technician/leftoverReturn';
import type { Technician } from '#/materials/vehicles/vehicleInView';
import { linesText } from '#/materials/vehicles/vehicleRows';
import type { StockCustodyRecord } from '#/model/stockCustody';

/**
 * A return of what `heldNow` tells, in the name of somebody who is no technician any more. The depot counts it like
 * every other.
 */
export async function takeBackMaterial(
  repository: DataRepository,
  technician: Technician,
  heldNow: () => StockCustodyRecord,
): Promise<void> {
  const held = heldNow();
  const agreed = await confirmAction({
    title: 'Malzeme depoya geri alınsın mı?',
    text: `${linesText(held.lines)}. İade, malzeme taleplerine düşer; depo sayıp teslim alınca çalışanın zimmetinden düşer.`,
    yes: 'Geri al',
    destructive: false,
  });
  if (!agreed) return;
  // A colleague may have taken it back meanwhile.
  if (linesText(heldNow().lines) !== linesText(held.lines)) {
    return showSnackMessage(
      'Üzerindeki malzeme bu arada değişti; iade yazılmadı. Son hâline bakıp yeniden dene.',
    );
  }
  const { uid, ad: name } = technician;
  const set = leftoverReturnFields(
    { holderId: held.id, lines: held.lines, reason: 'Artan malzeme' },
    { uid, name },
    new Date(),
  );
  trackPendingWrite([{ path: repository.path('malzemeTalepleri', newId()), set }], 'İade');
  showSnackMessage('İade, malzeme taleplerinde; sayıp teslim al.');
}
