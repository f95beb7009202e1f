import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import type { AppointmentEditorProps } from '#/jobs/pages';
import { quoteHasMoved } from '#/model/quote';

/**
 * A colleague may have given the same sale or survey its day while the page was open: two technicians would go, and
 * the depot would lay everything out twice. Or the quote isn't the one any more that the customer agreed to.
 */
export async function mayStillBePlanned(
  repository: DataRepository,
  { quote, sourceVisit }: Pick<AppointmentEditorProps, 'quote' | 'sourceVisit'>,
  ownId: string,
): Promise<boolean> {
  const plannedMeanwhile = (visitId: string | null, before: string | null) =>
    visitId && visitId !== before && visitId !== ownId
      ? 'Bu işe bu arada gün verilmiş; ikinci randevu yazılmadı.'
      : null;
  const sale =
    !quote ||
    (await asItStands(
      quoteAsOfNow(repository, quote.id),
      (latest) => plannedMeanwhile(latest.randevuId, quote.randevuId) ?? quoteHasMoved(latest, quote),
    ));
  if (!sale) return false;
  const survey =
    !sourceVisit ||
    (await asItStands(appointmentAsOfNow(repository, sourceVisit.id), (latest) =>
      plannedMeanwhile(latest.sonrakiRandevuId, sourceVisit.sonrakiRandevuId),
    ));
  return Boolean(survey);
}
