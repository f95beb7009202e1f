/*
 * Turns typed quantities into a correction and delivers the technician's answer. His own request
 * is updated by a tracked write that isn't awaited; a colleague's goes through a server function
 * whose result is awaited. Callers see one boolean for both ways, and it is false only when the
 * server call fails.
 */
import { callFunction } from '#/data/cloudFunctions';
import { describeServerError } from '#/data/errorTexts';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { clamp } from '#/kit/text/clamp';
import { parseMoneyText } from '#/kit/text/money';
import { leastQuantity, type MaterialLine, materialLines } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { deliveryConfirmedFields, deliveryCorrectionFields } from '#/model/materialRequestSteps';

interface DeliveryCorrection {
  /** Every delivered line, with the quantity that came. */
  lines: MaterialLine[];
  note: string;
}

const most = 1_000_000;

/** What can't be read came as delivered. Null when that says nothing new. */
export function deliveryCorrectionOf(
  delivered: readonly MaterialLine[],
  typed: readonly string[],
  note: string,
): DeliveryCorrection | null {
  // Lines pair with texts by position. A missing or unreadable text keeps the delivered quantity,
  // and the rest is held between 0 and `most`: for 10 delivered, "-4" gives 0.
  const lines = delivered.map((line, index) => ({
    ...line,
    miktar: clamp(parseMoneyText(typed[index] ?? '') ?? line.miktar, 0, most),
    hazir: false,
    kaynak: '' as const,
  }));
  // The tolerance keeps rounding noise from counting as a correction. The index is sound because
  // `lines` was mapped from `delivered`.
  const isChanged = lines.some(
    (line, index) => Math.abs(line.miktar - delivered[index]!.miktar) > leastQuantity,
  );
  // A changed quantity or a note that isn't blank is enough. All lines go along, not just the
  // changed ones.
  return isChanged || note.trim() ? { lines, note: note.trim() } : null;
}

/** True once it is on its way. Without a correction the delivery is confirmed. */
export async function answerDelivery(
  repository: DataRepository,
  { id, ustaUid }: MaterialRequestRecord,
  correction?: DeliveryCorrection,
): Promise<boolean> {
  // A colleague's delivery into the common vehicle: only the server may write there.
  if (ustaUid !== repository.person.id) return answerVehicleDelivery(id, correction);
  const now = new Date();
  trackPendingWrite(
    [
      {
        path: repository.path('malzemeTalepleri', id),
        update: correction
          ? deliveryCorrectionFields(correction.lines, correction.note, now)
          : deliveryConfirmedFields(now),
      },
    ],
    correction ? 'Düzeltme isteği' : 'Teslim onayı',
    'bu teslim bu arada yanıtlanmış',
  );
  // The write is queued, not acknowledged, so true doesn't mean that it has been accepted.
  return true;
}

async function answerVehicleDelivery(id: string, correction?: DeliveryCorrection): Promise<boolean> {
  // `karar` tells the server which answer it gets; only a correction carries lines and a note.
  const answer = correction
    ? ({ karar: 'duzeltme', duzeltme: materialLines.write(correction.lines), not: correction.note } as const)
    : ({ karar: 'onayla' } as const);
  try {
    await callFunction('aracTeslimOnayi', { talepId: id, ...answer });
    return true;
  } catch (error) {
    showSnackMessage(describeServerError(error));
    return false;
  }
}
