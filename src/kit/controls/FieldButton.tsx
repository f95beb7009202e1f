import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { useBusy } from '#/kit/controls/useBusy';
import type { Icon } from '#/kit/views/icon';

interface FieldButtonProps {
  label: string;
  icon: Icon;
  onClick: () => unknown;
}

/** Inside a text field, at its end: fills it, or clears it. */
export function FieldButton({ label, icon: Picture, onClick }: FieldButtonProps) {
  const [busy, runOnce] = useBusy();
  return (
    <Tooltip title={label}>
      <span>
        <IconButton edge="end" aria-label={label} loading={busy} onClick={() => runOnce(onClick)}>
          <Picture />
        </IconButton>
      </span>
    </Tooltip>
  );
}
