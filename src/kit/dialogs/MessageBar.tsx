import Button from '@mui/material/Button';
import Snackbar from '@mui/material/Snackbar';
import { useLayoutEffect, useState } from 'react';
import { shownMessage } from '#/kit/dialogs/showSnackMessage';
import { useSharedValue } from '#/kit/sharedValue';
import styles from './MessageBar.module.css';

/** Where the messages of `showSnackMessage` appear. */
export function MessageBar() {
  const message = useSharedValue(shownMessage);
  const [bottom, setBottom] = useState(0);
  useLayoutEffect(() => {
    if (!message) return;
    const place = () => setBottom(heightOfBottomBar());
    place();
    // A page that opens meanwhile brings buttons of its own.
    const timer = setInterval(place, 200);
    return () => clearInterval(timer);
  }, [message]);
  if (!message) return null;

  const close = () => shownMessage.set(undefined);
  const { id, text, actionLabel, onAction } = message;
  return (
    <Snackbar
      // A new message starts its own time.
      key={id}
      open
      className={styles.bar}
      style={{ marginBottom: `min(${bottom}px, 100dvh - 100px - var(--topEdge))` }}
      autoHideDuration={actionLabel ? 6000 : 4000}
      onClose={(_, reason) => reason === 'timeout' && close()}
      message={text}
      action={
        actionLabel && (
          <Button
            className={styles.action}
            onClick={() => {
              close();
              onAction?.();
            }}
          >
            {actionLabel}
          </Button>
        )
      }
    />
  );
}

/** Menus, action bars, round buttons and sheets at the bottom edge are marked with `data-bottom-bar`. */
function heightOfBottomBar(): number {
  const bars = [...document.querySelectorAll('[data-bottom-bar]')].filter(isShown);
  return Math.max(0, ...bars.map((bar) => window.innerHeight - bar.getBoundingClientRect().top));
}

/** A page that is covered keeps its place in the layout. */
const isShown = (bar: Element) =>
  bar.getClientRects().length > 0 && getComputedStyle(bar).visibility === 'visible';
