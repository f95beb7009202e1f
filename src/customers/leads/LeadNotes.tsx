import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { type LeadForm, notesWithNew } from '#/customers/leads/leadForm';
import { IconAction } from '#/kit/controls/IconAction';
import { formatDateLong, formatTimeHm } from '#/kit/text/dates';
import { ListRow } from '#/kit/views/ListRow';
import IconNoteAdd from '~icons/ic/outline-note-add';
import IconClose from '~icons/ic/round-close';
import styles from './LeadNotes.module.css';

interface LeadNotesProps {
  form: LeadForm;
  change: (update: (form: LeadForm) => LeadForm) => void;
}

/** What was said at each call, the last one first. */
export function LeadNotes({ form, change }: LeadNotesProps) {
  const addNote = () =>
    change((before) => ({ ...before, notlar: notesWithNew(before, new Date()), newNote: '' }));
  return (
    <>
      <TextField
        label="Görüşme notu"
        placeholder='Örn.aradım, "bir bakalım" dedi; salı tanıtım'
        multiline
        maxRows={6}
        value={form.newNote}
        onChange={({ target }) => change((before) => ({ ...before, newNote: target.value }))}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
      />
      <Button className={styles.add} startIcon={<IconNoteAdd />} onClick={addNote}>
        Not ekle
      </Button>
      {form.notlar.length > 0 && (
        <ul className={styles.notes}>
          {form.notlar.map((note) => (
            <li key={`${note.tarih.getTime()} ${note.yazi}`}>
              <ListRow
                title={note.yazi}
                detail={`${formatDateLong(note.tarih)} · ${formatTimeHm(note.tarih)}`}
                trailing={
                  <IconAction
                    label="Notu sil"
                    icon={IconClose}
                    onClick={() =>
                      change((before) => ({
                        ...before,
                        notlar: before.notlar.filter((other) => other !== note),
                      }))
                    }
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
