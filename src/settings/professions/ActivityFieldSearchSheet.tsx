import { useState } from 'react';
import { SearchField } from '#/kit/controls/SearchField';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import type { ProfessionRecord } from '#/model/profession';
import { type ActivityField, activityFieldCandidates } from '#/settings/professions/activityFields';
import IconAddCircle from '~icons/ic/outline-add-circle-outline';
import styles from './ActivityFieldSearchSheet.module.css';

interface ActivityFieldSearchSheetProps {
  chosen: readonly string[];
  professions: readonly ProfessionRecord[];
  close: (field?: ActivityField) => void;
}

export function ActivityFieldSearchSheet({ chosen, professions, close }: ActivityFieldSearchSheetProps) {
  const [typed, setTyped] = useState('');
  const fields = activityFieldCandidates(typed, chosen, professions);
  return (
    <SheetFrame>
      <div className={styles.sheet}>
        <SearchField
          autoFocus
          label="Alan ara"
          placeholder="Alan ara: klima, asansör, güvenlik…"
          value={typed}
          onChanged={setTyped}
        />
        <div className={styles.fields}>
          {fields.map((field) => (
            <button key={field.id} type="button" className={styles.field} onClick={() => close(field)}>
              <span className={styles.texts}>
                <span className={styles.name}>{field.name}</span>
                {field.group && <span className={styles.group}>{field.group}</span>}
              </span>
              <IconAddCircle className={styles.add} aria-hidden />
            </button>
          ))}
          {fields.length === 0 && <p className={styles.nothing}>Bu adla alan yok.</p>}
        </div>
      </div>
    </SheetFrame>
  );
}
