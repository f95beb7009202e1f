import type { ReactNode } from 'react';
import type { Icon } from '#/kit/views/icon';
import styles from './ContactButtons.module.css';

/** The ways to a customer, side by side and large enough for gloves. */
export const ContactButtons = ({ children }: { children: ReactNode }) => (
  <div className={styles.buttons}>{children}</div>
);

interface ContactButtonProps {
  icon: Icon;
  label: string;
  onPressed: () => unknown;
  disabled?: boolean;
  outlined?: boolean;
}

export function ContactButton({ icon: Picture, label, onPressed, disabled, outlined }: ContactButtonProps) {
  return (
    <button
      type="button"
      className={outlined ? styles.outlined : undefined}
      disabled={disabled}
      onClick={() => onPressed()}
    >
      <Picture aria-hidden />
      {label}
    </button>
  );
}
