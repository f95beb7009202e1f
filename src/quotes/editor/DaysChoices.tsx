import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { validDaysChoices } from '#/model/quote';
import type { QuoteEditor } from '#/quotes/editor/useQuoteEditor';
import styles from './sections.module.css';

const inDays = (days: number) => ({ key: days, label: `${days} gün` });

/** When the customer is asked for an answer, and how long the prices hold. */
export function DaysChoices({ editor: { form, change } }: { editor: QuoteEditor }) {
  const { followUpDays, gecerlilikGun } = form;
  return (
    <>
      <section className={styles.section}>
        <SectionHeading title="Müşteri ne zaman dönecek?" />
        <SingleChoice
          label="Müşteri ne zaman dönecek?"
          options={[...[3, 7, 10].map(inDays), { key: null, label: 'Takip yok' }]}
          value={followUpDays}
          onChosen={(chosen) => change({ followUpDays: chosen })}
        />
        <p className={styles.hint}>
          {followUpDays === null
            ? 'Dönüş takibi yapılmaz.'
            : 'Süre dolunca teklif "Dönüş bekleyen"e düşer; WhatsApp\'tan sonucu sorarsın.'}
        </p>
      </section>
      <section className={styles.section}>
        <SectionHeading title="Geçerlilik" />
        <SingleChoice
          label="Geçerlilik"
          options={validDaysChoices.map(inDays)}
          value={gecerlilikGun}
          onChosen={(chosen) => change({ gecerlilikGun: chosen })}
        />
      </section>
    </>
  );
}
