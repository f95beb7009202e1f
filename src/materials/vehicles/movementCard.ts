import { formatDayMonth } from '#/kit/text/dates';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { movedAt } from '#/materials/movementTexts';
import type { MaterialLine } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { awaitsTechnicianConfirmation, isCorrectionRequested } from '#/model/materialRequestState';

type Request = MaterialRequestRecord;

/** When, who of the vehicle's team, and for which customer or why. */
export const movementHeading = (request: Request, isShared: boolean): string =>
  joinNonBlankWithDot([
    formatDayMonth(movedAt(request)),
    isShared ? request.ustaAd : '',
    request.musteriAd || request.neden,
  ]);

/** Somebody still has to say whether the delivery is right. */
export const isUnsettledDelivery = (request: Request) =>
  awaitsTechnicianConfirmation(request) || isCorrectionRequested(request);

/** What the job took of a delivered line; null until somebody has said so. */
export function usageNoteForLine({ tur, kullanilan }: Request, { ad, birim }: MaterialLine): string | null {
  if (tur === 'kullanim' || !kullanilan) return null;
  const used = kullanilan.find((line) => line.ad.trim() === ad.trim() && line.birim === birim);
  return used
    ? `İşte kullanıldı: ${formatQuantityWithUnit(used.birim, used.miktar).trim()}`
    : 'İşte kullanılmadı';
}

const whoLabels: Partial<Record<Request['tur'], string>> = { iade: 'Teslim alan', aktarma: 'Aktaran' };

/** "Teslim eden: Kemal Uslu" */
export const handedOverBy = ({ tur, teslimEdenAd }: Request) =>
  teslimEdenAd && `${whoLabels[tur] ?? 'Teslim eden'}: ${teslimEdenAd}`;
