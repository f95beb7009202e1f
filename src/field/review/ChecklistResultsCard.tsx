import { isProblemAnswer } from '#/field/review/isProblemAnswer';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import { checklistAnswerText } from '#/model/checklist';
import styles from './ChecklistResultsCard.module.css';

/** What the technician answered when he finished. */
export function ChecklistResultsCard({ appointment }: { appointment: AppointmentRecord }) {
  const { kontrolListesi, kontrolSonuclari: answers } = appointment;
  const name = kontrolListesi?.ad.trim();
  const problems = answers.filter(isProblemAnswer).length;
  return (
    <section>
      <SectionHeading
        title={name ? `Kontrol listesi · ${name}` : 'Kontrol listesi'}
        trailing={
          problems > 0 ? (
            <StatusNote tone="uyari">{problems} madde sorunlu</StatusNote>
          ) : (
            <StatusNote tone="sonuk">{answers.length} madde</StatusNote>
          )
        }
      />
      <dl className={styles.card}>
        {answers.map((answer, index) => (
          <div key={`${index} ${answer.baslik}`} className={styles.answer}>
            <dt>
              {answer.baslik}
              {answer.zorunlu && ' *'}
            </dt>
            <dd className={isProblemAnswer(answer) ? styles.problem : undefined}>
              {checklistAnswerText(answer)}
            </dd>
          </div>
        ))}
      </dl>
      <p className={styles.footnote}>* zorunlu madde</p>
    </section>
  );
}
