import Button from '@mui/material/Button';
import Divider from '@mui/material/Divider';
import IconButton from '@mui/material/IconButton';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import Tooltip from '@mui/material/Tooltip';
import { type MouseEvent, useState } from 'react';
import type { Icon } from '#/kit/views/icon';
import IconMore from '~icons/ic/round-more-horiz';
import styles from './MoreActionsMenu.module.css';

export interface MenuAction {
  label: string;
  /** What choosing it leads to, under the label. */
  detail?: string;
  icon?: Icon;
  destructive?: boolean;
  onSelected: () => void;
}

interface MoreActionsMenuProps {
  actions: readonly MenuAction[];
  footnote?: string;
  tooltip: string;
  /** What it belongs to, for a screen reader: in a list all menus would have the same name. */
  of?: string;
  /** Where there is room for it, the tooltip's words stand on the button. */
  isNamed?: boolean;
  onDarkBackground?: boolean;
  /** While something runs that the actions would disturb. */
  disabled?: boolean;
}

/** The three dots of a page or card. Without actions there is nothing to see. */
export function MoreActionsMenu(menu: MoreActionsMenuProps) {
  const { actions, footnote, tooltip, of, isNamed, onDarkBackground, disabled } = menu;
  const [button, setButton] = useState<HTMLElement | null>(null);
  if (actions.length === 0) return null;
  const name = of ? `${tooltip}: ${of}` : tooltip;

  function choose(action: MenuAction) {
    setButton(null);
    // The closing menu gives the focus back to its button: a dialog that opens has to take it after that.
    setTimeout(action.onSelected);
  }

  const opening = {
    'aria-haspopup': 'menu',
    'aria-expanded': button !== null,
    disabled,
    onClick: (event: MouseEvent<HTMLElement>) => setButton(event.currentTarget),
  } as const;
  return (
    <>
      {isNamed ? (
        <Button {...opening}>{tooltip} ▾</Button>
      ) : (
        <Tooltip title={disabled ? '' : tooltip}>
          <IconButton className={onDarkBackground ? styles.onDark : undefined} aria-label={name} {...opening}>
            <IconMore />
          </IconButton>
        </Tooltip>
      )}
      <Menu
        open={button !== null}
        anchorEl={button}
        onClose={() => setButton(null)}
        anchorOrigin={{ vertical: 'bottom', horizontal: 'right' }}
        transformOrigin={{ vertical: 'top', horizontal: 'right' }}
        slotProps={{ paper: { className: styles.menu }, list: { 'aria-label': name } }}
      >
        {actions.map((action) => (
          <MenuItem key={action.label} className={styles.entry} onClick={() => choose(action)}>
            <ActionTexts {...action} />
          </MenuItem>
        ))}
        {footnote && <Divider className={styles.divider} />}
        {footnote && (
          <MenuItem disabled className={styles.footnote}>
            {footnote}
          </MenuItem>
        )}
      </Menu>
    </>
  );
}

function ActionTexts({ label, detail, icon: Picture, destructive }: MenuAction) {
  return (
    <span className={destructive ? styles.destructive : styles.action}>
      {Picture && <Picture className={styles.icon} aria-hidden />}
      <span>
        <span className={styles.label}>{label}</span>
        {detail && <span className={styles.detail}>{detail}</span>}
      </span>
    </span>
  );
}
