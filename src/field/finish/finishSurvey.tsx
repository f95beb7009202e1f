import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { toLowerCaseTr } from '#/kit/text/turkish';
import { type Trades, tradeExampleTexts } from '#/model/serviceCategories/lookups';
import IconChecklist from '~icons/ic/round-checklist';

/** What is to be done there, and with what; undefined when the sheet was left. */
export function openSurveyNoteSheet(trades: Trades): Promise<string | undefined> {
  const { jobDescription, materials } = tradeExampleTexts(trades);
  return openDialog(SurveyNoteSheet, { example: `${jobDescription}; ${toLowerCaseTr(materials)}` });
}

export const finishSurvey = (repository: DataRepository, appointmentId: string, note: string): void =>
  trackPendingWrite(
    [
      {
        path: repository.path('randevular', appointmentId),
        update: { durum: 'tamam', kesifNotu: note.trim() },
      },
    ],
    'Keşif',
  );

function SurveyNoteSheet({ example, close }: { example: string; close: (note?: string) => void }) {
  const [note, setNote] = useState('');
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
        onChange={({ target }) => setNote(target.value)}
        slotProps={{ htmlInput: { maxLength: 2000, autoCapitalize: 'sentences' } }}
      />
    </SheetFrame>
  );
}
