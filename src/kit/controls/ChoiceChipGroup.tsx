import { chosenAfterTap } from '#/kit/controls/chosenAfterTap';
import styles from './ChoiceChipGroup.module.css';

interface ChoiceChipGroupProps {
  /** What is being chosen, for a screen reader. */
  label?: string;
  options: readonly string[];
  selected: ReadonlySet<string>;
  onChanged: (selected: Set<string>) => void;
  multiSelect?: boolean;
  keepOneSelected?: boolean;
  /** Shown paler while not selected, such as days without a free hour. */
  mutedOptions?: ReadonlySet<string>;
  disabled?: boolean;
}

export function ChoiceChipGroup({
  label,
  options,
  selected,
  onChanged,
  multiSelect = false,
  keepOneSelected = false,
  mutedOptions,
  disabled,
}: ChoiceChipGroupProps) {
  return (
    <fieldset className={styles.group} aria-label={label} disabled={disabled}>
      {options.map((option) => (
        <button
          key={option}
          type="button"
          className={mutedOptions?.has(option) ? styles.mutedChip : styles.chip}
          aria-pressed={selected.has(option)}
          onClick={() => onChanged(chosenAfterTap(selected, option, { multiSelect, keepOneSelected }))}
        >
          {option}
        </button>
      ))}
    </fieldset>
  );
}
