import Button from '@mui/material/Button';
import { EmptyState } from '#/kit/views/EmptyState';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import IconRefresh from '~icons/ic/round-refresh';

/** Stands in the place of a service form that the server hasn't numbered yet. */
export function FormNumberNotice({ hasNumber, onRetry }: { hasNumber: boolean; onRetry: () => unknown }) {
  if (hasNumber) return null;
  return (
    <EmptyState
      icon={IconCloudOff}
      title="Numara bağlanınca verilir"
      message="Servis formunun numarasını sunucu verir; internet gelince form numarasıyla açılır."
      action={
        <Button variant="contained" startIcon={<IconRefresh />} onClick={onRetry}>
          Yeniden dene
        </Button>
      }
    />
  );
}
