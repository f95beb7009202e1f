import Checkbox from '@mui/material/Checkbox';
import TextField from '@mui/material/TextField';
import { useId, useState } from 'react';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import styles from './askReason.module.css';

export interface ReasonQuestion {
  title: string;
  text?: string;
  /** The button that goes on. */
  yes: string;
  label?: string;
  /** Nobody has to say why: the reason may stay empty. */
  isOptional?: boolean;
  placeholder?: string;
  /** What it means, below the reason. */
  note?: string;
  destructive?: boolean;
  maxLength?: number;
  /** Something else to be done at the same time, ticked at first. */
  option?: { label: string; detail?: string | undefined } | undefined;
}

export interface Reason {
  reason: string;
  /** False when nothing was offered. */
  optionChosen: boolean;
}

/** Asks why. Undefined when the person steps back. */
export const askReason = (question: ReasonQuestion): Promise<Reason | undefined> =>
  openDialog(ReasonDialog, question);

function ReasonDialog({
  close,
  label = 'Sebep',
  option,
  ...question
}: ReasonQuestion & { close: (reason?: Reason) => void }) {
  const optionId = useId();
  const [reason, setReason] = useState('');
  const [optionChosen, choose] = useState(option !== undefined);
  const isComplete = question.isOptional || reason.trim() !== '';
  return (
    <FormDialog
      title={question.title}
      submitLabel={question.yes}
      canSubmit={isComplete}
      isDestructive={question.destructive}
      onSubmit={() => close({ reason: reason.trim(), optionChosen })}
      onCancel={() => close()}
    >
      <div className={styles.content}>
        {question.text && <p className={styles.text}>{question.text}</p>}
        <TextField
          label={question.isOptional ? `${label} (isteğe bağlı)` : label}
          placeholder={question.placeholder}
          autoFocus
          fullWidth
          multiline={question.maxLength === undefined}
          minRows={2}
          maxRows={4}
          value={reason}
          onChange={({ target }) => setReason(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: question.maxLength } }}
        />
        {option && (
          <label className={styles.option} htmlFor={optionId}>
            <Checkbox id={optionId} checked={optionChosen} onChange={(_, checked) => choose(checked)} />
            <span>
              {option.label}
              {option.detail && <small>{option.detail}</small>}
            </span>
          </label>
        )}
        {question.note && <p className={styles.note}>{question.note}</p>}
      </div>
    </FormDialog>
  );
}
