import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { Note } from '#/kit/views/Note';
import type { Checklist, ChecklistItem } from '#/model/checklist';
import styles from './ChecklistSection.module.css';

interface ChecklistSectionProps {
  checklist: Checklist;
  answers: Readonly<Record<number, string>>;
  onAnswer: (index: number, answer: string) => void;
}

/** What has to be confirmed, measured or noted on this job. */
export function ChecklistSection({ checklist, answers, onAnswer }: ChecklistSectionProps) {
  return (
    <section className={styles.section}>
      <SectionHeading title={checklist.ad} />
      {checklist.maddeler.map((item, index) => (
        <ChecklistQuestion
          key={`${index} ${item.baslik}`}
          item={item}
          answer={answers[index] ?? ''}
          onAnswer={(answer) => onAnswer(index, answer)}
        />
      ))}
      <Note>* zorunlu; eksikse iş bitirilmez. Sonuçlar servis formuna basılır.</Note>
    </section>
  );
}

const confirmations = { evet: 'Uygun', hayir: 'Değil' };

interface ChecklistQuestionProps {
  item: ChecklistItem;
  answer: string;
  onAnswer: (answer: string) => void;
}

function ChecklistQuestion({ item, answer, onAnswer }: ChecklistQuestionProps) {
  const title = item.zorunlu ? `${item.baslik} *` : item.baslik;
  if (item.tur !== 'onay') {
    const isMeasured = item.tur === 'olcum';
    return (
      <TextField
        label={title}
        value={answer}
        multiline={!isMeasured}
        autoComplete="off"
        onChange={({ target }) => onAnswer(target.value)}
        slotProps={{
          htmlInput: { inputMode: isMeasured ? 'decimal' : 'text', autoCapitalize: 'sentences' },
          input:
            isMeasured && item.birim
              ? { endAdornment: <InputAdornment position="end">{item.birim}</InputAdornment> }
              : undefined,
        }}
      />
    );
  }
  const chosen = confirmations[answer as keyof typeof confirmations];
  return (
    <div className={styles.confirmation}>
      <span>{title}</span>
      <ChoiceChipGroup
        label={item.baslik}
        options={Object.values(confirmations)}
        selected={new Set(chosen && [chosen])}
        onChanged={(selected) =>
          onAnswer(selected.has('Uygun') ? 'evet' : selected.has('Değil') ? 'hayir' : '')
        }
      />
    </div>
  );
}
