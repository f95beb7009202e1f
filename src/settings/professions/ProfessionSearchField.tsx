import LinearProgress from '@mui/material/LinearProgress';
import { useState } from 'react';
import { describeServerError } from '#/data/errorTexts';
import { SearchField } from '#/kit/controls/SearchField';
import { useBusy } from '#/kit/controls/useBusy';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { ListRow } from '#/kit/views/ListRow';
import type { ProfessionRecord } from '#/model/profession';
import {
  type ProfessionSuggestion,
  professionSuggestions,
} from '#/settings/professions/professionSuggestions';
import { addTemplateProfession } from '#/settings/professions/professionWrites';
import IconAddCircle from '~icons/ic/outline-add-circle-outline';
import IconCheckCircle from '~icons/ic/outline-check-circle';
import styles from './ProfessionSearchField.module.css';

interface ProfessionSearchFieldProps {
  professions: readonly ProfessionRecord[];
  selected: ReadonlySet<string>;
  onSelected: (id: string) => void;
  placeholder: string;
  /** Until a template has become a profession, nothing is selected yet. */
  onAdding?: (isAdding: boolean) => void;
}

/** Finds a profession; one that exists only as a template is made a profession first. */
export function ProfessionSearchField(field: ProfessionSearchFieldProps) {
  const [typed, setTyped] = useState('');
  const [isAdding, runOnce] = useBusy();
  const suggestions = professionSuggestions(typed, field.professions, field.selected);

  async function pick({ id, template }: ProfessionSuggestion) {
    setTyped('');
    field.onAdding?.(true);
    try {
      field.onSelected(template ? await addTemplateProfession(template) : id);
    } catch (error) {
      showSnackMessage(`Meslek eklenemedi: ${describeServerError(error)}`);
    } finally {
      field.onAdding?.(false);
    }
  }

  return (
    <form
      className={styles.field}
      onSubmit={(event) => {
        event.preventDefault();
        const best = suggestions[0];
        if (best) runOnce(() => pick(best));
      }}
    >
      <SearchField label="Meslek ara" placeholder={field.placeholder} value={typed} onChanged={setTyped} />
      {isAdding && <LinearProgress className={styles.progress} aria-label="Ekleniyor" />}
      {suggestions.length > 0 && (
        <div className={styles.panel}>
          {suggestions.map((suggestion) => {
            const Icon = suggestion.template ? IconAddCircle : IconCheckCircle;
            return (
              <ListRow
                key={suggestion.id}
                leading={<Icon className={styles.icon} aria-hidden />}
                title={suggestion.name}
                detail={suggestion.detail}
                onTap={() => runOnce(() => pick(suggestion))}
              />
            );
          })}
        </div>
      )}
    </form>
  );
}
