import { ActionButton } from '#/kit/controls/ActionButton';
import { EmptyState } from '#/kit/views/EmptyState';
import type { Icon } from '#/kit/views/icon';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import IconRefresh from '~icons/ic/round-refresh';

interface RetryViewProps {
  icon?: Icon;
  title?: string;
  message: string;
  onRetry: () => unknown;
}

/** In the place of what couldn't be read. */
export function RetryView({ icon = IconCloudOff, title, message, onRetry }: RetryViewProps) {
  return (
    <EmptyState
      role="alert"
      icon={icon}
      title={title}
      message={message}
      action={
        <ActionButton variant="contained" startIcon={<IconRefresh />} onClick={onRetry}>
          Yeniden dene
        </ActionButton>
      }
    />
  );
}
