/*
 * A sheet for finding an activity field by typing and picking it with a tap. The typed text is its
 * one piece of state; the list is derived from it, the fields already chosen and the known
 * professions. A tap closes the sheet and hands the field to whoever opened it, which has to add
 * it itself.
 */
import { useState } from 'react';
import { SearchField } from '#/kit/controls/SearchField';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { ListRow } from '#/kit/views/ListRow';
import type { ProfessionRecord } from '#/model/profession';
import { type ActivityField, activityFieldCandidates } from '#/settings/professions/activityFields';
import IconAddCircle from '~icons/ic/outline-add-circle-outline';
import styles from './ActivityFieldSearchSheet.module.css';

interface ActivityFieldSearchSheetProps {
  /**
   * Passed on to the candidate search together with the typed text; the sheet doesn't change it.
   */
  chosen: readonly string[];
  professions: readonly ProfessionRecord[];
  /**
   * Gets the tapped field; without one, nothing was picked.
   */
  close: (field?: ActivityField) => void;
}

export function ActivityFieldSearchSheet({ chosen, professions, close }: ActivityFieldSearchSheetProps) {
  const [typed, setTyped] = useState('');
  // Worked out at each render, so the list follows every keystroke and needs no state of its own.
  // When it is empty, a line says that no field has this name.
  const fields = activityFieldCandidates(typed, chosen, professions);
  return (
    <SheetFrame label="Alan ekle">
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
            <ListRow
              key={field.id}
              title={field.name}
              detail={field.group}
              trailing={<IconAddCircle className={styles.add} aria-hidden />}
              onTap={() => close(field)}
            />
          ))}
          {fields.length === 0 && <p className={styles.nothing}>Bu adla alan yok.</p>}
        </div>
      </div>
    </SheetFrame>
  );
}
