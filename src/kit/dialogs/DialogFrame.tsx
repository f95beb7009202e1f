import { type ReactNode, useId, useLayoutEffect, useRef } from 'react';
import { goToNextField } from '#/kit/controls/goToNextField';
import styles from './DialogFrame.module.css';

interface DialogFrameProps {
  title?: string;
  /** Its name for a screen reader, where no title is shown. Without it, all that it holds is read out. */
  label?: string;
  /** Its buttons, the one that goes on last. */
  actions?: ReactNode;
  /** For dialogs with fields: Enter leads from each to the next, and from the last it sends them. */
  onSubmit?: () => unknown;
  /** The greatest width. */
  width?: number;
  children?: ReactNode;
}

/** The look of a dialog in the middle of the screen. Open it with `openDialog`. */
export function DialogFrame(dialog: DialogFrameProps) {
  return <Frame {...dialog} />;
}

/** A dialog at the bottom edge, in reach of the thumb: for choosing and for short forms. */
export function SheetFrame(sheet: DialogFrameProps) {
  return <Frame {...sheet} atBottom />;
}

function Frame({
  title,
  label,
  actions,
  onSubmit,
  width,
  children,
  atBottom = false,
}: DialogFrameProps & { atBottom?: boolean }) {
  const nameId = useId();
  const dialog = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => describe(dialog.current!, nameId));
  const content = (
    <>
      {title && (
        <h2 id={nameId} className={styles.title}>
          {title}
        </h2>
      )}
      <div id={title ? undefined : nameId} className={styles.content}>
        {children}
      </div>
      {actions && <div className={styles.actions}>{actions}</div>}
    </>
  );
  return (
    <div
      ref={dialog}
      role="dialog"
      aria-modal
      aria-label={label}
      aria-labelledby={label ? undefined : nameId}
      className={atBottom ? styles.sheet : styles.dialog}
      style={{ maxWidth: width }}
      tabIndex={-1}
      data-bottom-bar={atBottom || undefined}
    >
      {onSubmit ? (
        <form
          className={styles.parts}
          noValidate
          onKeyDown={goToNextField}
          onSubmit={(event) => {
            event.preventDefault();
            // A form inside a page's form must not send that one too.
            event.stopPropagation();
            onSubmit();
          }}
        >
          {content}
        </form>
      ) : (
        <div className={styles.parts}>{content}</div>
      )}
    </div>
  );
}

/** The focus begins in the first field: a screen reader also reads the paragraphs that stand above it. */
function describe(dialog: HTMLElement, id: string) {
  const parts = [...dialog.querySelectorAll('p, fieldset, input, textarea, select, button')];
  const field = parts.findIndex(({ tagName }) => tagName !== 'P');
  const above = parts.slice(0, field < 0 ? undefined : field);
  above.forEach((paragraph, place) => {
    paragraph.id = `${id}${place}`;
  });
  dialog.setAttribute('aria-describedby', above.map((paragraph) => paragraph.id).join(' '));
}
