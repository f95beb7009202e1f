import Button from '@mui/material/Button';
import { useState } from 'react';
import { departmentNotes, toggleDepartment } from '#/account/team/departmentChoice';
import { PickChip, PickChips } from '#/account/team/PickChip';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { departments } from '#/model/departments';
import styles from './DepartmentChoiceDialog.module.css';

/** Undefined when the person gives up; never empty. */
export const chooseDepartments = (
  title: string,
  current: readonly string[] = [],
): Promise<string[] | undefined> => openDialog(DepartmentChoiceDialog, { title, current });

interface DepartmentChoiceDialogProps {
  title: string;
  current: readonly string[];
  close: (chosen?: string[]) => void;
}

function DepartmentChoiceDialog({ title, current, close }: DepartmentChoiceDialogProps) {
  const [chosen, setChosen] = useState([...current]);
  return (
    <DialogFrame
      title={title}
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button variant="contained" disabled={!chosen.length} onClick={() => close(chosen)}>
            Tamam
          </Button>
        </>
      }
    >
      <PickChips label="Departmanlar">
        {departments
          .filter(({ key }) => key !== 'patron')
          .map(({ key, label }) => (
            <PickChip
              key={key}
              label={label}
              picked={chosen.includes(key)}
              onTap={() => setChosen(toggleDepartment(chosen, key))}
            />
          ))}
      </PickChips>
      {departments
        .filter(({ key }) => chosen.includes(key))
        .map(({ key, label, description }) => (
          <p key={key} className={styles.description}>
            <b>{label}:</b> {description}
          </p>
        ))}
      {departmentNotes(chosen, current).map((note) => (
        <p key={note} className={styles.note}>
          {note}
        </p>
      ))}
    </DialogFrame>
  );
}
