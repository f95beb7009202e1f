import Button from '@mui/material/Button';
import { IconAction } from '#/kit/controls/IconAction';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import type { Icon } from '#/kit/views/icon';

interface BarActionProps {
  label: string;
  icon: Icon;
  onClick: () => unknown;
}

/** In a page's bar: where there is room, its word stands beside the sign. */
export function BarAction({ label, icon: Picture, onClick }: BarActionProps) {
  return useIsWideLayout() ? (
    <Button color="inherit" startIcon={<Picture />} onClick={onClick}>
      {label}
    </Button>
  ) : (
    <IconAction label={label} icon={Picture} onClick={onClick} />
  );
}
