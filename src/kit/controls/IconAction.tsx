import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { useBusy } from '#/kit/controls/useBusy';
import type { Icon } from '#/kit/views/icon';

interface IconActionProps {
  /** Said by the tooltip and to a screen reader. */
  label: string;
  icon: Icon;
  onClick: () => unknown;
  disabled?: boolean;
}

/** A button without words, in a page's bar or at the end of a text field; shows while its action runs. */
export function IconAction({ label, icon: Picture, onClick, disabled }: IconActionProps) {
  const [busy, runOnce] = useBusy();
  return (
    <Tooltip title={label}>
      <span>
        <IconButton
          color="inherit"
          aria-label={label}
          loading={busy}
          disabled={disabled}
          onClick={() => runOnce(onClick)}
        >
          <Picture />
        </IconButton>
      </span>
    </Tooltip>
  );
}
