import Button from '@mui/material/Button';
import { useState } from 'react';
import { AmountField } from '#/kit/controls/AmountField';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { type StatusTone, toneColors } from '#/kit/statusTone';
import { parseMoneyRounded } from '#/kit/text/money';
import { formatNumberTr } from '#/kit/text/numbers';
import styles from './askAmount.module.css';

interface AmountQuestion {
  title: string;
  /** The figure that the answer is held against. */
  lead?: string | undefined;
  text: string;
  label: string;
  hint?: string;
  proposed?: number;
  yes: string;
  /** An answer without an amount. */
  instead?: string | undefined;
  mayBeZero?: boolean;
  /** What the typed amount means, while it is typed. */
  compare?: ((amount: number) => { text: string; tone: StatusTone }) | undefined;
}

/** Asks for money. Undefined when the person steps back, "instead" for the answer that needs no amount. */
export const askAmount = (question: AmountQuestion): Promise<number | 'instead' | undefined> =>
  openDialog(AmountDialog, question);

function AmountDialog({
  proposed,
  mayBeZero = false,
  compare,
  ...question
}: AmountQuestion & { close: (answer?: number | 'instead') => void }) {
  const { close } = question;
  const [typed, setTyped] = useState(proposed === undefined ? '' : formatNumberTr(proposed));
  const [problem, setProblem] = useState<string>();
  const amount = parseMoneyRounded(typed);
  const comparison = amount === null ? undefined : compare?.(amount);

  function answer() {
    if (amount === null || (amount === 0 && !mayBeZero)) setProblem('Tutarı yaz.');
    else close(amount);
  }

  return (
    <DialogFrame
      title={question.title}
      onSubmit={answer}
      actions={
        <>
          {question.instead && <Button onClick={() => close('instead')}>{question.instead}</Button>}
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button type="submit" variant="contained">
            {question.yes}
          </Button>
        </>
      }
    >
      <div className={styles.content}>
        {question.lead && <p className={styles.lead}>{question.lead}</p>}
        <p>{question.text}</p>
        <AmountField
          autoFocus
          label={question.label}
          value={typed}
          onChange={(text) => {
            setTyped(text);
            setProblem(undefined);
          }}
          problem={problem}
          hint={question.hint}
        />
        {comparison && (
          <p className={styles.comparison} style={{ color: toneColors(comparison.tone).color }} role="status">
            {comparison.text}
          </p>
        )}
      </div>
    </DialogFrame>
  );
}
