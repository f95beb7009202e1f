import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import type { ProfessionRecord } from '#/model/profession';
import { type ActivityField, activityFieldCandidates } from '#/settings/professions/activityFields';
import IconAddCircle from '~icons/ic/outline-add-circle-outline';
import IconSearch from '~icons/ic/round-search';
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
        <TextField
          autoFocus
          fullWidth
          placeholder="Alan ara: klima, asansör, güvenlik…"
          value={typed}
          onChange={(event) => setTyped(event.target.value)}
          slotProps={{
            htmlInput: { 'aria-label': 'Alan ara', autoComplete: 'off', enterKeyHint: 'search' },
            input: {
              startAdornment: (
                <InputAdornment position="start">
                  <IconSearch />
                </InputAdornment>
              ),
            },
          }}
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
