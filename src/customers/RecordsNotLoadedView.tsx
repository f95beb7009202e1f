import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { EmptyState } from '#/kit/views/EmptyState';
import IconWifiOff from '~icons/ic/outline-wifi-off';
import IconRefresh from '~icons/ic/round-refresh';

/** Says why a list stays empty; nothing while all lists are well. */
export function RecordsNotLoadedView() {
  const session = useAppState();
  const problem = useLive(session.readErrorBanner);
  if (!problem) return null;
  return (
    <EmptyState
      icon={IconWifiOff}
      title="Kayıtlar gelmedi"
      message={problem}
      action={
        <Button
          variant="contained"
          startIcon={<IconRefresh />}
          onClick={() => session.retryFailedSubscriptions()}
        >
          Yeniden dene
        </Button>
      }
    />
  );
}
