import IconButton from '@mui/material/IconButton';
import { usePage } from '#/kit/pages/usePage';
import IconBack from '~icons/ic/round-arrow-back';

/**
 * The arrow of a page's header. Unsaved work is asked about first. Its hint is the browser's own: every phone loads
 * this first of all, and a drawn one would add 30 KB.
 */
export function BackButton({ className }: { className?: string }) {
  const { leave } = usePage();
  return (
    <IconButton className={className} color="inherit" title="Geri" aria-label="Geri" onClick={leave}>
      <IconBack />
    </IconButton>
  );
}
