/*
 * Draws a job's checklist as one question per item and reports each answer upwards under the key
 * of its question. The section holds no answers itself: they come in from the form, and every
 * keystroke or choice goes back out through `onAnswer`. A required question without an answer
 * carries the mark `liste`, by which JobFinishScreen finds the place to scroll to.
 */
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import type { MissingPart } from '#/field/finish/finishState';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { Note } from '#/kit/views/Note';
import { type Checklist, type ChecklistItem, questionKeys } from '#/model/checklist';
import styles from './ChecklistSection.module.css';

interface ChecklistSectionProps {
  checklist: Checklist;
  answers: Readonly<Record<string, string>>;
  onAnswer: (question: string, answer: string) => void;
}

/** What has to be confirmed, measured or noted on this job. */
export function ChecklistSection({ checklist, answers, onAnswer }: ChecklistSectionProps) {
  // Worked out over the whole list and matched by position, so `keys` has to follow the order of
  // `maddeler`. The same key names the React row and the stored answer.
  const keys = questionKeys(checklist.maddeler);
  return (
    <section className={styles.section}>
      <SectionHeading title={checklist.ad} />
      {checklist.maddeler.map((item, index) => {
        const key = keys[index]!;
        return (
          <ChecklistQuestion
            key={key}
            item={item}
            answer={answers[key] ?? ''}
            onAnswer={(answer) => onAnswer(key, answer)}
          />
        );
      })}
      <Note>* zorunlu; eksikse iş bitirilmez. Sonuçlar servis formuna basılır.</Note>
    </section>
  );
}

/**
 * The keys are what is stored as the answer; the labels are only shown.
 */
const confirmations = [
  { key: 'evet', label: 'Uygun' },
  { key: 'hayir', label: 'Değil' },
];

interface ChecklistQuestionProps {
  item: ChecklistItem;
  answer: string;
  onAnswer: (answer: string) => void;
}

function ChecklistQuestion({ item, answer, onAnswer }: ChecklistQuestionProps) {
  const title = item.zorunlu ? `${item.baslik}\u00a0*` : item.baslik;
  // Spaces alone count as no answer, while `hayir` is one: a required point that was found wrong
  // is still answered.
  const missing: MissingPart | undefined = item.zorunlu && !answer.trim() ? 'liste' : undefined;
  // Whatever isn't `onay` is typed. `olcum` gets one line, a decimal keypad and its unit if it has
  // one; the rest get a text field that grows.
  if (item.tur !== 'onay') {
    const isMeasured = item.tur === 'olcum';
    return (
      <div className={styles.typed} data-missing={missing}>
        <span>{title}</span>
        <TextField
          fullWidth
          value={answer}
          multiline={!isMeasured}
          autoComplete="off"
          onChange={({ target }) => onAnswer(target.value)}
          slotProps={{
            htmlInput: {
              'aria-label': item.baslik,
              inputMode: isMeasured ? 'decimal' : 'text',
              autoCapitalize: 'sentences',
            },
            input:
              isMeasured && item.birim
                ? { endAdornment: <InputAdornment position="end">{item.birim}</InputAdornment> }
                : undefined,
          }}
        />
      </div>
    );
  }
  // A choice that is taken back arrives as undefined and is stored as an empty answer, so a
  // required question is marked again.
  return (
    <div className={styles.confirmation} data-missing={missing}>
      <span>{title}</span>
      <SingleChoice
        label={item.baslik}
        options={confirmations}
        value={answer}
        canBeEmptied
        onChosen={(chosen = '') => onAnswer(chosen)}
      />
    </div>
  );
}
