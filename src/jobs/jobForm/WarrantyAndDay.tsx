import { warrantyMonths } from '#/jobs/jobForm/prefill';
import type { JobEditor } from '#/jobs/jobForm/useJobEditor';
import { DateRow } from '#/kit/controls/DateRow';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { RowsCard } from '#/kit/frames/RowsCard';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { addDays, atTime, clockOf, momentAt } from '#/kit/text/calendar';
import { formatMonthsPeriod } from '#/kit/text/durations';
import styles from './JobForm.module.css';

const warrantyPeriodText = (months: number) => (months === 0 ? 'Garanti yok' : formatMonthsPeriod(months));

export function WarrantyAndDay({ editor: { form, change } }: { editor: JobEditor }) {
  const { hour, minute } = clockOf(form.tarih);
  return (
    <>
      <section className={styles.section}>
        <SectionHeading title="Garanti" />
        <SingleChoice
          label="Garanti"
          options={warrantyMonths.map((key) => ({ key, label: warrantyPeriodText(key) }))}
          value={form.garantiAy}
          onChosen={(garantiAy) => change({ garantiAy })}
        />
      </section>
      <RowsCard>
        <DateRow
          label="Tarih"
          value={form.tarih}
          first={momentAt(2010, 1, 1)}
          last={addDays(new Date(), 1)}
          onPicked={(day) => change({ tarih: atTime(day, hour, minute) })}
        />
      </RowsCard>
    </>
  );
}
