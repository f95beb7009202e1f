import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { usePage } from '#/kit/pages/usePage';
import IconBack from '~icons/ic/round-arrow-back';

/** The arrow of a page's header. Unsaved work is asked about first. */
export function BackButton({ className }: { className?: string }) {
  const { leave } = usePage();
  return (
    <Tooltip title="Geri">
      <IconButton className={className} color="inherit" onClick={leave}>
        <IconBack />
      </IconButton>
    </Tooltip>
  );
}
