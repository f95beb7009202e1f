import styles from './ChoiceChipGroup.module.css';

type Key = string | number | boolean | null;

/** A text that people read as it is stored stands for itself. */
type Option<Value extends Key> = Value | { key: Value; label: string; muted?: boolean };

type SingleChoiceProps<Value extends Key> = {
  /** What is being chosen, for a screen reader. */
  label: string;
  /** Muted ones are paler while not chosen, such as hours already taken. */
  options: readonly Option<Value>[];
  /** Stored data may hold what isn't offered any more: then none is chosen. */
  value: Key | undefined;
  disabled?: boolean;
} & (
  | { canBeEmptied?: false; onChosen: (value: NoInfer<Value>) => void }
  /** A tap on the chosen one gives undefined. */
  | { canBeEmptied: true; onChosen: (value: NoInfer<Value> | undefined) => void }
);

/** One of a few, as chips. Tells of every tap, also on the chosen one: "Başka saat" asks again. */
export function SingleChoice<Value extends Key>({
  label,
  options,
  value,
  disabled,
  canBeEmptied,
  onChosen,
}: SingleChoiceProps<Value>) {
  return (
    <fieldset className={styles.group} aria-label={label} disabled={disabled}>
      {options.map((option) => {
        const one = option instanceof Object ? option : { key: option, label: String(option) };
        const isChosen = one.key === value;
        return (
          <button
            key={String(one.key)}
            type="button"
            className={one.muted ? styles.mutedChip : styles.chip}
            aria-pressed={isChosen}
            onClick={() => (canBeEmptied && isChosen ? onChosen(undefined) : onChosen(one.key))}
          >
            {one.label}
          </button>
        );
      })}
    </fieldset>
  );
}
