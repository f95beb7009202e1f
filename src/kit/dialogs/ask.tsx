import Button, { type ButtonProps } from '@mui/material/Button';
import type { ReactNode } from 'react';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';

interface Question<Answer> {
  title: string;
  text: ReactNode;
  /** What each button answers, by its label; the one that goes on stands last. */
  answers: Readonly<Record<string, Answer>>;
  /** The last button is filled with the theme's colour unless told otherwise. */
  last?: Pick<ButtonProps, 'color' | 'variant'> | false;
}

/** Asks in a few words, and gives the answer: undefined when the question is left with "back" or a tap outside. */
export const ask = <const Answer,>(question: Question<Answer>): Promise<Answer | undefined> =>
  openDialog(QuestionDialog<Answer>, question);

export function QuestionDialog<Answer>({
  text,
  answers,
  last,
  close,
  ...frame
}: Question<Answer> & { close: (answer?: Answer) => void }) {
  return (
    <DialogFrame
      {...frame}
      actions={Object.entries(answers).map(([label, answer], index, { length }) => (
        <Button
          key={label}
          {...(index === length - 1 && { variant: 'contained', ...last })}
          onClick={() => close(answer)}
        >
          {label}
        </Button>
      ))}
    >
      {typeof text === 'string' ? <p style={{ margin: 0, whiteSpace: 'pre-line' }}>{text}</p> : text}
    </DialogFrame>
  );
}
