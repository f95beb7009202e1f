import type { ReactNode } from 'react';
import { goToNextField } from '#/kit/controls/goToNextField';
import styles from './PageForm.module.css';

interface PageFormProps {
  gap?: number;
  /** While it is being saved nothing can be typed: it would be missing in what is stored. */
  isHeld?: boolean;
  /** Enter in the last field, or a button of the type "submit". */
  onSubmit?: () => unknown;
  children: ReactNode;
}

/** A page's fields, one below the other; Enter leads from each to the next. */
export const PageForm = ({ gap, isHeld, onSubmit, children }: PageFormProps) => (
  <form
    className={styles.form}
    style={{ gap }}
    noValidate
    inert={isHeld}
    onKeyDown={goToNextField}
    onSubmit={(event) => {
      event.preventDefault();
      onSubmit?.();
    }}
  >
    {children}
  </form>
);
