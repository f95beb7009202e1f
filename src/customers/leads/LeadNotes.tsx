import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { type NoteEdits, shownNotes, withoutNote, withTypedNote } from '#/customers/leads/leadForm';
import { IconAction } from '#/kit/controls/IconAction';
import { formatDateLong, formatTimeHm } from '#/kit/text/dates';
import { ListRow } from '#/kit/views/ListRow';
import type { LeadNote } from '#/model/lead';
import IconNoteAdd from '~icons/ic/outline-note-add';
import IconClose from '~icons/ic/round-close';
import styles from './LeadNotes.module.css';

interface LeadNotesProps {
  stored: readonly LeadNote[];
  edits: NoteEdits;
  onEdited: (edits: NoteEdits) => void;
}

/** What was said at each call, the last one first. */
export function LeadNotes({ stored, edits, onEdited }: LeadNotesProps) {
  const notes = shownNotes(stored, edits);
  return (
    <>
      <TextField
        label="Görüşme notu"
        placeholder='Örn. aradım, "bir bakalım" dedi; salı tanıtım'
        multiline
        maxRows={6}
        value={edits.typed}
        onChange={({ target }) => onEdited({ ...edits, typed: target.value })}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
      />
      <Button
        className={styles.add}
        startIcon={<IconNoteAdd />}
        onClick={() => onEdited(withTypedNote(edits, new Date()))}
      >
        Not ekle
      </Button>
      {notes.length > 0 && (
        <ul className={styles.notes}>
          {notes.map((note) => (
            <li key={`${note.tarih.getTime()} ${note.yazi}`}>
              <ListRow
                title={note.yazi}
                detail={`${formatDateLong(note.tarih)} · ${formatTimeHm(note.tarih)}`}
                trailing={
                  <IconAction
                    label="Notu sil"
                    icon={IconClose}
                    onClick={() => onEdited(withoutNote(edits, note))}
                  />
                }
              />
            </li>
          ))}
        </ul>
      )}
    </>
  );
}
