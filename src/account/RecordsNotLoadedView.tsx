import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { RetryView } from '#/kit/views/RetryView';
import IconWifiOff from '~icons/ic/outline-wifi-off';

/** Says why a list stays empty; nothing while all lists are well. */
export function RecordsNotLoadedView() {
  const session = useAppState();
  const problem = useLive(session.readErrorBanner);
  if (!problem) return null;
  return (
    <RetryView
      icon={IconWifiOff}
      title="Kayıtlar gelmedi"
      message={problem}
      onRetry={() => session.retryFailedSubscriptions()}
    />
  );
}
