/*
 * Tells the technician that his jobs couldn't be loaded; a retry renews the failed subscriptions,
 * then reconnects the store without waiting for the outcome.
 */
import { useAppState } from '#/account/appState';
import { reconnectStore } from '#/data/store';
import { RetryView } from '#/kit/views/RetryView';
import IconWifiOff from '~icons/ic/outline-wifi-off';

export function JobsNotRead() {
  const session = useAppState();
  return (
    <RetryView
      icon={IconWifiOff}
      title="İşlerin yüklenemedi"
      message="İnternet bağlantını kontrol edip yeniden dene."
      onRetry={() => {
        session.retryFailedSubscriptions();
        void reconnectStore();
      }}
    />
  );
}
