import Button from '@mui/material/Button';
import Checkbox from '@mui/material/Checkbox';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { useState } from 'react';
import type { WarehouseColumn } from '#/stock/table/warehouseColumns';
import IconColumns from '~icons/ic/outline-view-column';

interface ColumnsButtonProps {
  available: readonly WarehouseColumn[];
  visible: readonly WarehouseColumn[];
  /** What was chosen before, also columns that can't be seen now; null when nobody has. */
  choice: ReadonlySet<string> | null;
  /** Left out because they are empty. */
  hiddenCount: number;
  onChosen: (columns: ReadonlySet<string>) => void;
}

export function ColumnsButton({ available, visible, choice, hiddenCount, onChosen }: ColumnsButtonProps) {
  const [button, setButton] = useState<HTMLElement | null>(null);
  const shown = new Set(visible.map(({ key }) => key));

  function toggleWarehouseColumn(key: string) {
    const chosen = new Set(choice ?? shown);
    if (!chosen.delete(key)) chosen.add(key);
    onChosen(chosen);
  }

  return (
    <>
      <Button
        startIcon={<IconColumns />}
        aria-haspopup="menu"
        aria-expanded={button !== null}
        onClick={(event) => setButton(event.currentTarget)}
      >
        {hiddenCount > 0 ? `Sütunlar · ${hiddenCount} boş gizli` : 'Sütunlar'}
      </Button>
      <Menu
        open={button !== null}
        anchorEl={button}
        onClose={() => setButton(null)}
        slotProps={{ list: { 'aria-label': 'Görünen sütunlar', dense: true } }}
      >
        {available.map(({ key, title }) => (
          <MenuItem
            key={key}
            role="menuitemcheckbox"
            aria-checked={shown.has(key)}
            onClick={() => toggleWarehouseColumn(key)}
          >
            <Checkbox checked={shown.has(key)} tabIndex={-1} disableRipple sx={{ p: 0 }} aria-hidden />
            {title}
          </MenuItem>
        ))}
      </Menu>
    </>
  );
}
