/*
 * Ends a survey visit with a note on what is to be done and with which material. The sheet hands
 * the note to its caller, who passes it to `finishSurvey` for the write to the appointment. Both
 * share a draft on the phone, one per appointment: typing updates it, and it is removed only after
 * a write without failure.
 */
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { visitWasTaken } from '#/data/appointmentWrites';
import { followPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { toLowerCaseTr } from '#/kit/text/turkish';
import { type Trades, tradeExampleTexts } from '#/model/serviceCategories/lookups';
import { readKeptText, removeKeptText, writeKeptText } from '#/platform/keptTexts';
import IconChecklist from '~icons/ic/round-checklist';

/** What was typed stays on the phone until the office has it: a tap beside the sheet is quickly made. */
const draftKey = (appointmentId: string) => `kesifTaslagi.${appointmentId}`;

/** What is to be done there, and with what; undefined when the sheet was left. */
export async function openSurveyNoteSheet(
  appointmentId: string,
  trades: Trades,
): Promise<string | undefined> {
  const { jobDescription, materials } = tradeExampleTexts(trades);
  const key = draftKey(appointmentId);
  return openDialog(SurveyNoteSheet, {
    example: `${jobDescription}; ${toLowerCaseTr(materials)}`,
    typed: await readKeptText(key).catch(() => ''),
    // Storing runs beside the typing and its failure is swallowed, so the sheet stays usable; only
    // the draft may then be out of date.
    keep: (note) => void writeKeptText(key, note).catch(() => {}),
  });
}

export async function finishSurvey(
  repository: DataRepository,
  appointmentId: string,
  note: string,
): Promise<void> {
  const path = repository.path('randevular', appointmentId);
  // Trimmed only here; the draft keeps the text exactly as typed.
  const update = { durum: 'tamam', kesifNotu: note.trim() };
  const failure = await followPendingWrite([{ path, update }], 'Keşif', visitWasTaken);
  // After a failure the draft stays, so the sheet opens with the same note next time.
  if (!failure) await removeKeptText(draftKey(appointmentId));
}

interface SurveyNoteSheetProps {
  example: string;
  /** Before the sheet was left. */
  typed: string;
  keep: (note: string) => void;
  /**
   * Submitting passes the note, which may be "". Callers have to compare with undefined to tell
   * that the sheet was left.
   */
  close: (note?: string) => void;
}

function SurveyNoteSheet({ example, typed, keep, close }: SurveyNoteSheetProps) {
  // `typed` gives only the first value; from then on the state holds the text.
  const [note, setNote] = useState(typed);
  const type = (text: string) => {
    setNote(text);
    keep(text);
  };
  return (
    <SheetFrame
      title="Keşfi bitir"
      onSubmit={() => close(note)}
      actions={
        <Button type="submit" variant="contained" fullWidth startIcon={<IconChecklist />}>
          Keşfi bitirdim
        </Button>
      }
    >
      <p style={{ margin: '0 0 16px' }}>
        Ne yapılacak ve hangi malzeme lazım? Ofis bununla malzeme listesini depoya gönderip iş randevusu
        verir.
      </p>
      <TextField
        label="Keşif notu"
        placeholder={`Ör. ${example}`}
        fullWidth
        multiline
        minRows={3}
        maxRows={8}
        autoFocus
        value={note}
        onChange={({ target }) => type(target.value)}
        slotProps={{ htmlInput: { maxLength: 2000, autoCapitalize: 'sentences' } }}
      />
    </SheetFrame>
  );
}
