import Button from '@mui/material/Button';
import { useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import IconCloudOff from '~icons/ic/outline-cloud-off';

/** Until the day's jobs arrive; after a quarter of a minute something is wrong with the connection. */
export function PlanNotHere({ problem }: { problem: string | undefined }) {
  const session = useAppState();
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), 15_000);
    return () => clearTimeout(timer);
  }, []);

  if (problem) {
    return (
      <EmptyState
        icon={IconCloudOff}
        title="Plan okunamadı"
        message={problem}
        action={
          <Button variant="contained" onClick={() => session.retryFailedSubscriptions()}>
            Yeniden dene
          </Button>
        }
      />
    );
  }
  if (!isSlow) return <LoadingView />;
  return (
    <EmptyState
      icon={IconCloudOff}
      title="Plan henüz gelmedi"
      message="İnternet bağlantını kontrol et; bağlantı gelince plan otomatik yüklenir."
    />
  );
}
