import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { ChecklistItemCard } from '#/field/checklists/ChecklistItemCard';
import {
  type ChecklistItemEntry,
  editedChecklist,
  entriesOf,
  isChecklistEdited,
  newEntry,
} from '#/field/checklists/checklistEdits';
import { deleteChecklist, saveChecklist } from '#/field/checklists/checklistWrites';
import { IconAction } from '#/kit/controls/IconAction';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageHeroHeader } from '#/kit/frames/PageHeroHeader';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { Problem } from '#/kit/views/Problem';
import type { Checklist } from '#/model/checklist';
import { businessDisplayName, isEmployeeUser } from '#/model/user';
import IconDelete from '~icons/ic/outline-delete';
import IconAdd from '~icons/ic/round-add';
import styles from './ChecklistEditorPage.module.css';

/** A list without an id is a new one. */
export function ChecklistEditorPage({ list }: { list: Checklist }) {
  const { repository } = useAppState();
  const business = useBusiness();
  const isEmployee = isEmployeeUser(useCurrentUser());
  const { close, isOpen } = usePage();
  const [name, setName] = useState(list.ad);
  const [entries, setEntries] = useState(() => entriesOf(list));
  const [isIncomplete, setIncomplete] = useState(false);

  const change = (key: number, changes: Partial<ChecklistItemEntry>) =>
    setEntries((before) => before.map((entry) => (entry.key === key ? { ...entry, ...changes } : entry)));

  function save() {
    const edited = editedChecklist(list.id, name, entries);
    setIncomplete(!edited);
    if (!edited) return;
    saveChecklist(repository, list, edited);
    close();
    showSnackMessage('Kontrol listesi kaydedildi.');
  }

  async function confirmDelete() {
    const isSure = await confirmAction({
      title: 'Liste silinsin mi?',
      text: 'Bu listeyle verilmiş işlerdeki kopya ve sonuçlar kalır.',
    });
    if (!isSure || !isOpen() || !deleteChecklist(repository, list.id)) return;
    close();
    showSnackMessage('Kontrol listesi silindi.');
  }

  return (
    <UnsavedChangesGuard isDirty={() => isChecklistEdited(list, name, entries)}>
      <PageHeroHeader
        eyebrow={businessDisplayName(business)}
        title="Kontrol listesi"
        subtitle={`${name.trim() || 'Yeni liste'} · ${entries.length} madde`}
        maxWidth={720}
        eyebrowTrailing={
          list.id !== '' &&
          !isEmployee && <IconAction label="Listeyi sil" icon={IconDelete} onClick={confirmDelete} />
        }
      />
      <div className={styles.body}>
        <PageWidthBox>
          <div className={styles.form}>
            <TextField
              label="Liste adı"
              value={name}
              onChange={(event) => setName(event.target.value)}
              slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
            />
            {entries.map((entry, index) => (
              <ChecklistItemCard
                key={entry.key}
                number={index + 1}
                entry={entry}
                onChange={(changes) => change(entry.key, changes)}
                onRemove={() => setEntries(entries.filter(({ key }) => key !== entry.key))}
              />
            ))}
            <Button
              className={styles.add}
              startIcon={<IconAdd />}
              onClick={() => setEntries([...entries, newEntry()])}
            >
              Madde ekle
            </Button>
            {isIncomplete && <Problem>Listenin adını ve en az bir madde yaz.</Problem>}
            <Button variant="contained" onClick={save}>
              Kaydet
            </Button>
          </div>
        </PageWidthBox>
      </div>
    </UnsavedChangesGuard>
  );
}
