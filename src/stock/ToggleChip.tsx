import Chip from '@mui/material/Chip';
import type { MouseEvent } from 'react';
import type { Icon } from '#/kit/views/icon';

interface ToggleChipProps {
  label: string;
  icon?: Icon;
  selected: boolean;
  onClick: (event: MouseEvent<HTMLElement>) => void;
}

/** A filter that is on or off, or one of a few places to choose from. */
export function ToggleChip({ label, icon: Picture, selected, onClick }: ToggleChipProps) {
  return (
    <Chip
      label={label}
      icon={Picture && <Picture width={18} height={18} />}
      color={selected ? 'primary' : 'default'}
      aria-pressed={selected}
      onClick={onClick}
    />
  );
}
