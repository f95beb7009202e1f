import Button from '@mui/material/Button';
import { EmptyState } from '#/kit/views/EmptyState';
import IconLock from '~icons/ic/outline-lock';

/** Instead of a list that couldn't be read, below the page's own title. */
export const NotOpenedView = ({ message, onRetry }: { message: string; onRetry: () => void }) => (
  <EmptyState icon={IconLock} message={message} action={<Button onClick={onRetry}>Yeniden dene</Button>} />
);
