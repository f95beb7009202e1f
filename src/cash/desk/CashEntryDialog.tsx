import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { categoryNote } from '#/cash/categoryNote';
import {
  type CashEntryForm,
  categoriesOf,
  earliestEntryDay,
  proposedEntryDay,
} from '#/cash/desk/cashEntryForm';
import { AmountField } from '#/kit/controls/AmountField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { pickDate } from '#/kit/dialogs/pickDate';
import { isSameDay } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { enteredAmount } from '#/kit/text/money';
import { useNow } from '#/kit/useNow';
import { Note } from '#/kit/views/Note';
import IconCalendar from '~icons/ic/outline-calendar-month';
import styles from './CashEntryDialog.module.css';

interface CashEntryDialogProps {
  /** Of the ledger that the entry is made from. */
  monthShown: Date;
  close: (entry?: CashEntryForm) => void;
}

/** Money in or out that no other page writes: fuel, a bill, a small sale. */
export function CashEntryDialog({ monthShown, close }: CashEntryDialogProps) {
  const now = useNow();
  const [gider, setGider] = useState(true);
  const [kategori, setKategori] = useState(categoriesOf(true)[0]!);
  const [typed, setTyped] = useState('');
  const [aciklama, setAciklama] = useState('');
  const [day, setDay] = useState(() => proposedEntryDay(monthShown, now));
  const tutar = enteredAmount(typed);
  const note = categoryNote(kategori, useBusiness());

  function chooseDirection(isExpense: boolean) {
    setGider(isExpense);
    setKategori(categoriesOf(isExpense)[0]!);
  }

  async function chooseDay() {
    const chosen = await pickDate({ first: earliestEntryDay(now), initial: day, last: now });
    if (chosen) setDay(chosen);
  }

  return (
    <FormDialog
      title="Kasa kaydı"
      submitLabel="Kaydet"
      canSubmit={tutar > 0}
      onSubmit={() => close({ gider, tutar, kategori, aciklama, day })}
      onCancel={() => close()}
    >
      <DialogColumn>
        <SingleChoice
          label="Yön"
          options={[
            { key: true, label: 'Gider' },
            { key: false, label: 'Gelir' },
          ]}
          value={gider}
          onChosen={chooseDirection}
        />
        <AmountField
          autoFocus
          label="Tutar"
          value={typed}
          onChange={setTyped}
          hint={tutar === 0 ? 'Tutarı yaz.' : undefined}
        />
        <SingleChoice
          label="Kategori"
          options={categoriesOf(gider)}
          value={kategori}
          onChosen={setKategori}
        />
        {note && <Note>{note}</Note>}
        <TextField
          label="Açıklama (isteğe bağlı)"
          autoComplete="off"
          value={aciklama}
          onChange={({ target }) => setAciklama(target.value)}
        />
        <Button className={styles.day} color="inherit" startIcon={<IconCalendar />} onClick={chooseDay}>
          Tarih: {isSameDay(day, now) ? 'bugün' : formatDateLong(day)}
        </Button>
      </DialogColumn>
    </FormDialog>
  );
}
