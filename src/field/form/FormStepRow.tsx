/*
 * Draws the numbered strip of steps from flags the parent passes in; it keeps no state and handles
 * no press.
 */
import IconCheck from '~icons/ic/round-check';
import styles from './FormStepRow.module.css';

export type FormStep = 'imzalat' | 'gonder' | 'kapat' | 'bitti';

interface FormStepRowProps {
  current: FormStep;
  signed: boolean;
  sent: boolean;
  /** A form opened with its visit can also close it. */
  showClose: boolean;
}

/** How far a service form is: signed, sent, and the job closed. */
export function FormStepRow({ current, signed, sent, showClose }: FormStepRowProps) {
  // Closing has no done state here, so its step never gets a tick. Numbers come from the position:
  // without `showClose` the row ends at 2.
  const steps = [
    { key: 'imzalat', label: 'İmzalat', isDone: signed },
    { key: 'gonder', label: 'Gönder', isDone: sent },
    ...(showClose ? [{ key: 'kapat', label: 'Kapat', isDone: false }] : []),
  ];
  return (
    <ol className={styles.row} aria-label="Servis formunun adımları">
      {steps.map(({ key, label, isDone }, index) => {
        // The tick wins over the highlight: a signed step stays done even if `current` still names
        // it. With 'bitti' no key matches and nothing is highlighted.
        const isCurrent = !isDone && key === current;
        return (
          <li
            key={key}
            className={isDone ? styles.done : isCurrent ? styles.current : styles.step}
            aria-current={isCurrent ? 'step' : undefined}
          >
            <span>
              {index + 1} {label}
            </span>
            {isDone && <IconCheck aria-label="Tamam" />}
          </li>
        );
      })}
    </ol>
  );
}
