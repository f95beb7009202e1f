import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { useState } from 'react';
import { ToggleChip } from '#/stock/ToggleChip';

interface DropdownFilterChipProps<Value extends string> {
  label: string;
  selected: boolean;
  options: readonly (readonly [value: Value, text: string])[];
  onChosen: (value: Value) => void;
}

/** A filter with more answers than yes and no. */
export function DropdownFilterChip<Value extends string>(chip: DropdownFilterChipProps<Value>) {
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);

  function choose(value: Value) {
    setAnchor(null);
    chip.onChosen(value);
  }

  return (
    <>
      <ToggleChip
        label={`${chip.label} ▾`}
        selected={chip.selected}
        onClick={(event) => setAnchor(event.currentTarget)}
      />
      <Menu open={anchor !== null} anchorEl={anchor} onClose={() => setAnchor(null)}>
        {chip.options.map(([value, text]) => (
          <MenuItem key={value} onClick={() => choose(value)}>
            {text}
          </MenuItem>
        ))}
      </Menu>
    </>
  );
}
