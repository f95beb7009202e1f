import Button, { type ButtonProps } from '@mui/material/Button';
import { useBusy } from '#/kit/controls/useBusy';

interface ActionButtonProps extends Omit<ButtonProps, 'onClick'> {
  onClick: () => unknown;
}

/** A button whose action may take a while: it shows that it runs and can't be started twice. */
export function ActionButton({ onClick, loading, ...button }: ActionButtonProps) {
  const [busy, runOnce] = useBusy();
  return <Button {...button} loading={busy || loading} onClick={() => runOnce(onClick)} />;
}
