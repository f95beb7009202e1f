import { EMPTY, startWith, switchMap } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { refreshTimes } from '#/app/dashboard/refreshTimes';
import { useWatch } from '#/data/useWatch';
import type { LoadState } from '#/kit/loadState';
import { addDays } from '#/kit/text/calendar';
import type { ExceptionDigestSection } from '#/reports/exceptions/buildExceptionDigest';
import { exceptionDigest } from '#/reports/exceptions/exceptionDigest';

type Digest = LoadState<ExceptionDigestSection[]>;
const loading: Digest = { phase: 'yukleniyor' };

/** What others did in the last seven days. Nine questions: they wait until what stands above has its figures. */
export function useWeekExceptions(mayStart: boolean) {
  const { repository } = useAppState();
  // From which amount on a payment is large. On a new phone the owner's own limit comes after the usual one.
  const { cikisEsigi } = useBusiness();
  const loadDashboardExceptionDigest = (): Promise<Digest> =>
    exceptionDigest(repository, addDays(new Date(), -7)).then(
      (value) => ({ phase: 'veri', value }),
      () => ({ phase: 'hata' }),
    );
  const digest = useWatch<Digest>(
    () => (mayStart ? refreshTimes.pipe(switchMap(loadDashboardExceptionDigest), startWith(loading)) : EMPTY),
    [repository, mayStart, cikisEsigi],
  );
  return { state: digest.value ?? loading, reload: digest.retry };
}
