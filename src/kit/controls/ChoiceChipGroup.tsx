import styles from './ChoiceChipGroup.module.css';

interface ChoiceChipGroupProps {
  /** What is being chosen, for a screen reader. */
  label: string;
  options: readonly string[];
  selected: ReadonlySet<string>;
  onChanged: (selected: Set<string>) => void;
}

/** Any number of a few. For one there is `SingleChoice`. */
export function ChoiceChipGroup({ label, options, selected, onChanged }: ChoiceChipGroupProps) {
  function toggle(option: string) {
    const chosen = new Set(selected);
    if (!chosen.delete(option)) chosen.add(option);
    onChanged(chosen);
  }
  return (
    <fieldset className={styles.group} aria-label={label}>
      {options.map((option) => (
        <button
          key={option}
          type="button"
          className={styles.chip}
          aria-pressed={selected.has(option)}
          onClick={() => toggle(option)}
        >
          {option}
        </button>
      ))}
    </fieldset>
  );
}
