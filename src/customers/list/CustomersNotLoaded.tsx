import { useAppState } from '#/account/appState';
import { RecordsNotLoadedView } from '#/account/RecordsNotLoadedView';
import { useLive } from '#/data/useLive';
import { LoadingView } from '#/kit/views/LoadingView';

/** In place of the list until the customers arrive, or the reason why they don't. */
export function CustomersNotLoaded() {
  return useLive(useAppState().readErrorBanner) ? <RecordsNotLoadedView /> : <LoadingView />;
}
