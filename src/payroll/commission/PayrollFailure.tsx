/*
 * Wraps the message and its retry button in an alert region, so that screen readers announce the
 * failure when it takes the place of the figures.
 */
import Button from '@mui/material/Button';
import { EmptyState } from '#/kit/views/EmptyState';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import IconRefresh from '~icons/ic/round-refresh';

/** Instead of figures that couldn't be read. */
export function PayrollFailure({ message, onRetry }: { message: string; onRetry: () => void }) {
  return (
    <div role="alert">
      <EmptyState
        icon={IconCloudOff}
        message={message}
        action={
          <Button variant="contained" startIcon={<IconRefresh />} onClick={onRetry}>
            Yeniden dene
          </Button>
        }
      />
    </div>
  );
}
