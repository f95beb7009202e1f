import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import type { AppointmentEditorProps } from '#/jobs/pages';

/**
 * Whether a colleague has given the same sale or survey its day while the page was open: two technicians would go,
 * and the depot would lay everything out twice.
 */
export async function wasPlannedMeanwhile(
  repository: DataRepository,
  { quote, sourceVisit }: Pick<AppointmentEditorProps, 'quote' | 'sourceVisit'>,
  ownId: string,
): Promise<boolean> {
  const sale = quote && (await quoteAsOfNow(repository, quote.id));
  const survey = sourceVisit && (await appointmentAsOfNow(repository, sourceVisit.id));
  const isNews = (visitId: string | null | undefined, before: string | null | undefined) =>
    Boolean(visitId) && visitId !== before && visitId !== ownId;
  return (
    isNews(sale?.randevuId, quote?.randevuId) ||
    isNews(survey?.sonrakiRandevuId, sourceVisit?.sonrakiRandevuId)
  );
}
