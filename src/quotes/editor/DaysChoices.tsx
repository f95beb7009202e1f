import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import type { QuoteEditor } from '#/quotes/editor/useQuoteEditor';
import styles from './sections.module.css';

const noFollowUp = 'Takip yok';
const daysText = (days: number) => `${days} gün`;

/** When the customer is asked for an answer, and how long the prices hold. */
export function DaysChoices({ editor: { form, change } }: { editor: QuoteEditor }) {
  const { followUpDays, gecerlilikGun } = form;
  return (
    <>
      <section className={styles.section}>
        <SectionHeading title="Müşteri ne zaman dönecek?" />
        <ChoiceChipGroup
          label="Müşteri ne zaman dönecek?"
          options={[...[3, 7, 10].map(daysText), noFollowUp]}
          selected={new Set([followUpDays === null ? noFollowUp : daysText(followUpDays)])}
          keepOneSelected
          onChanged={([chosen = '']) =>
            change({ followUpDays: chosen === noFollowUp ? null : Number.parseInt(chosen, 10) })
          }
        />
        <p className={styles.hint}>
          {followUpDays === null
            ? 'Dönüş takibi yapılmaz.'
            : 'Süre dolunca teklif "Dönüş bekleyen"e düşer; WhatsApp\'tan sonucu sorarsın.'}
        </p>
      </section>
      <section className={styles.section}>
        <SectionHeading title="Geçerlilik" />
        <ChoiceChipGroup
          label="Geçerlilik"
          options={[7, 15, 30].map(daysText)}
          selected={new Set([daysText(gecerlilikGun)])}
          keepOneSelected
          onChanged={([chosen = '']) => change({ gecerlilikGun: Number.parseInt(chosen, 10) })}
        />
      </section>
    </>
  );
}
