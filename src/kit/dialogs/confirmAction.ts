import { ask } from '#/kit/dialogs/ask';

interface Question {
  title: string;
  text: string;
  /** The button that goes on, "Sil" unless told otherwise. */
  yes?: string;
  /** "Vazgeç" unless the answer is more than stepping back. */
  no?: string;
  /** False for what can be undone: the button then isn't red. */
  destructive?: boolean;
}

/** Asks before something is done. Leaving the question means no. */
export const confirmAction = ({
  yes = 'Sil',
  no = 'Vazgeç',
  destructive = true,
  ...question
}: Question): Promise<boolean> =>
  ask({
    ...question,
    answers: { [no]: false, [yes]: true },
    last: destructive && { color: 'error' },
  }).then(Boolean);
