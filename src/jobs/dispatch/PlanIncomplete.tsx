import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { Card } from '#/kit/frames/Card';
import { ListRow } from '#/kit/views/ListRow';
import IconCloudOff from '~icons/ic/outline-cloud-off';

/** Above a plan from which something may be missing. */
export function PlanIncomplete() {
  const session = useAppState();
  return (
    <Card>
      <ListRow
        leading={<IconCloudOff width={24} height={24} aria-hidden />}
        title="Bazı kayıtlar okunamadı"
        detail="Plandaki işler ve kuyruklar eksik olabilir. İnterneti kontrol edip yeniden dene."
        trailing={<Button onClick={() => session.retryFailedSubscriptions()}>Yeniden dene</Button>}
      />
    </Card>
  );
}
