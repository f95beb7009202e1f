/*
 * Edits a recurring expense, or enters a new one, in a form that holds plain field values apart
 * from the record. The form is filled once on opening, changed through edit, and turned back into
 * a record on saving. Saving writes a full record for a new expense but only the changed fields
 * for an existing one. Writes are handed to trackPendingWrite without waiting for them, so the
 * page closes at once.
 */
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { categoryNote } from '#/cash/categoryNote';
import { dayOfMonthLabel } from '#/cash/recurring/dayOfMonthLabel';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { AmountField } from '#/kit/controls/AmountField';
import { IconAction } from '#/kit/controls/IconAction';
import { OptionRow } from '#/kit/controls/OptionRow';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageForm } from '#/kit/frames/PageForm';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { formatDateLong } from '#/kit/text/dates';
import { amountFieldText, enteredAmount } from '#/kit/text/money';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import { expenseCategories } from '#/model/cashMovement';
import {
  nextDueDateOfRecurringExpense,
  type RecurringExpenseRecord,
  recurringExpense,
  recurringExpenseToMap,
} from '#/model/recurringExpense';
import IconDelete from '~icons/ic/outline-delete';

/**
 * 1 to 31: the index starts at 0, hence the added 1.
 */
const days = Array.from({ length: 31 }, (_, index) => index + 1);

/** Without an expense, a new one is entered. */
export function RecurringExpenseEditorPage({ expense }: { expense?: RecurringExpenseRecord }) {
  const { repository } = useAppState();
  const { close, isOpen } = usePage();
  // Computed on the first render only and never set again. It is the state that the unsaved
  // changes check compares with, so it must not follow later edits.
  const [opened] = useState(() => formOf(expense));
  const [form, setForm] = useState(opened);
  // At most one field has a problem at a time, since saving stops at the first one it finds.
  const [problems, setProblems] = useState<{ ad?: string; tutar?: string }>({});
  const { ad, tutar, kategori, gun, aktif } = form;
  const categoryHint = categoryNote(kategori, useBusiness());

  // Takes only the fields that change and lays them over the latest form. Any edit clears the
  // problems, also that of another field; the next save checks again.
  function edit(changes: Partial<typeof form>) {
    setForm((before) => ({ ...before, ...changes }));
    setProblems({});
  }

  function saveRecurringExpense() {
    // The form keeps the amount as typed text; it becomes a number only here. An amount of 0 is
    // refused below.
    const amount = enteredAmount(tutar);
    if (!ad.trim()) return setProblems({ ad: 'Adını yaz (ör. Dükkân kirası).' });
    if (amount === 0) return setProblems({ tutar: 'Tutarı yaz.' });
    const entered = { ad, tutar: amount, kategori, gun, aktif };
    // The form's fields are laid over the opened record, so what the form does not show, such as
    // sonAy, is the same on both sides of the comparison.
    if (expense) {
      const path = repository.path('kasaTanimlari', expense.id);
      // Only what was changed: a colleague may have raised the rent meanwhile, or paid the month.
      const update = recurringExpense.edited(expense, { ...expense, ...entered });
      // Saving without a change writes nothing, yet closes the page like any other save.
      if (Object.keys(update).length > 0) trackPendingWrite([{ path, update }], 'Düzenli gider');
    } else {
      // With sonAy at null no month counts as answered yet. The switch is not shown for a new
      // expense, so aktif is still true from formOf.
      const set = recurringExpenseToMap({ ...entered, sonAy: null, olusturma: new Date() });
      trackPendingWrite([{ path: repository.path('kasaTanimlari', newId()), set }], 'Düzenli gider');
    }
    close();
    showSnackMessage(expense ? 'Kaydedildi.' : `${ad.trim()} eklendi.`);
  }

  // Takes the record as a parameter because the page's own expense may be undefined; the delete
  // action exists only when there is one.
  async function confirmDeleteRecurringExpense(deleted: RecurringExpenseRecord) {
    const agreed = await confirmAction({
      title: `${deleted.ad} silinsin mi?`,
      text: 'Artık sorulmaz. Kasaya yazılmış eski ödemeler kalır.',
    });
    // The page may have been left while the question was open. Then nothing is deleted and no
    // other page is closed by mistake.
    if (!agreed || !isOpen()) return;
    // A truthy result means that the deletion was refused, so the write belongs in the negated
    // branch.
    if (!refuseDeleteUnlessOwner(repository)) {
      const path = repository.path('kasaTanimlari', deleted.id);
      trackPendingWrite([{ path, delete: true }], 'Giderin silinmesi');
    }
    close();
  }

  // Combines the stored record, or the defaults read from an empty map, with the day chosen in the
  // form, so the date of the first question follows the choice before it is saved. The note that
  // uses it is shown only while the form is active.
  const preview = { ...(expense ?? recurringExpense.read('', {}, new Date())), gun, aktif: true };
  // Notes that do not apply are false and are filtered out before joining. Day 30 on an active
  // expense gives both sentences; day 5 on a paused one gives an empty text.
  const notes = [
    gun >= 29 && 'Kısa aylarda ayın son günü sorulur.',
    aktif && `İlk soru: ${formatDateLong(nextDueDateOfRecurringExpense(preview, new Date()))}.`,
  ];
  // Comparing as JSON works because formOf fixes the order of the keys and edit keeps it. A change
  // that is typed and then undone counts as no change.
  return (
    <UnsavedChangesGuard isDirty={() => JSON.stringify(form) !== JSON.stringify(opened)}>
      <TopBar
        title={expense?.ad ?? 'Her ay ödenen gider'}
        actions={
          expense &&
          !repository.isEmployee && (
            <IconAction
              label="Sil"
              icon={IconDelete}
              onClick={() => confirmDeleteRecurringExpense(expense)}
            />
          )
        }
      />
      <PageWidthBox>
        <PageForm>
          <TextField
            label="Ad"
            placeholder="ör. Dükkân kirası, Elektrik, Araç sigortası"
            autoFocus={!expense}
            autoComplete="off"
            value={ad}
            onChange={({ target }) => edit({ ad: target.value })}
            error={problems.ad !== undefined}
            helperText={problems.ad}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
          />
          <AmountField
            label="Aylık tutar"
            value={tutar}
            onChange={(typed) => edit({ tutar: typed })}
            problem={problems.tutar}
            hint="Değişiyorsa ortalamasını yaz; öderken düzeltirsin."
          />
          <SectionHeading title="Kategori" />
          <SingleChoice
            label="Kategori"
            options={expenseCategories}
            value={kategori}
            onChosen={(chosen) => edit({ kategori: chosen })}
          />
          {categoryHint && <Note>{categoryHint}</Note>}
          <SectionHeading title="Ödeme günü" />
          <TextField
            select
            label="Her"
            value={gun}
            onChange={({ target }) => edit({ gun: Number(target.value) })}
            helperText={notes.filter(Boolean).join(' ')}
          >
            {days.map((day) => (
              <MenuItem key={day} value={day}>
                {dayOfMonthLabel(day)}
              </MenuItem>
            ))}
          </TextField>
          {expense && (
            <OptionRow
              kind="switch"
              label="Her ay sor"
              detail="Kapalıyken sorulmaz; açınca aradaki aylar da sorulur."
              on={aktif}
              onChanged={(on) => edit({ aktif: on })}
            />
          )}
        </PageForm>
      </PageWidthBox>
      <BottomActionBar primaryLabel="Kaydet" onPrimary={saveRecurringExpense} />
    </UnsavedChangesGuard>
  );
}

function formOf(expense: RecurringExpenseRecord | undefined) {
  // The defaults of a new expense. The keys must match those returned below, since both shapes
  // feed the same form.
  if (!expense) return { ad: '', tutar: '', kategori: 'Kira', gun: 1, aktif: true };
  const { ad, tutar, kategori, gun, aktif } = expense;
  return { ad, tutar: amountFieldText(tutar), kategori, gun, aktif };
}
