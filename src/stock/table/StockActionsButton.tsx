import Button from '@mui/material/Button';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { useState } from 'react';
import type { MenuAction } from '#/kit/controls/MoreActionsMenu';
import styles from './WarehouseOverview.module.css';

export function StockActionsButton({ actions }: { actions: readonly MenuAction[] }) {
  const [button, setButton] = useState<HTMLElement | null>(null);

  function choose(action: MenuAction) {
    setButton(null);
    // The closing menu gives the focus back to its button: what opens has to take it after that.
    setTimeout(action.onSelected);
  }

  return (
    <>
      <Button
        aria-haspopup="menu"
        aria-expanded={button !== null}
        onClick={(event) => setButton(event.currentTarget)}
      >
        Stok işlemleri ▾
      </Button>
      <Menu
        open={button !== null}
        anchorEl={button}
        onClose={() => setButton(null)}
        slotProps={{ list: { 'aria-label': 'Stok işlemleri' } }}
      >
        {actions.map((action) => (
          <MenuItem key={action.label} onClick={() => choose(action)}>
            {action.icon && <action.icon className={styles.actionIcon} aria-hidden />}
            {action.label}
          </MenuItem>
        ))}
      </Menu>
    </>
  );
}
