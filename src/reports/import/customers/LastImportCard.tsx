import { isSameDay } from '#/kit/text/calendar';
import { formatDayMonthTime, formatTimeHm } from '#/kit/text/dates';
import type { LastCustomerImport } from '#/reports/import/customers/lastCustomerImport';
import { TakeBackCard } from '#/reports/import/TakeBackCard';

interface LastImportCardProps {
  last: LastCustomerImport;
  now: Date;
  busy: boolean;
  onTakeBack: () => void;
}

export function LastImportCard({ last, now, busy, onTakeBack }: LastImportCardProps) {
  const { time, unchangedIds, changed } = last;
  const when = isSameDay(time, now) ? `Bugün ${formatTimeHm(time)}` : formatDayMonthTime(time);
  return (
    <TakeBackCard
      note={changed > 0 && `${changed} müşteri sonradan değişti; onlar geri alınmaz.`}
      label={`Son aktarımı geri al (${unchangedIds.length} müşteri)`}
      onTakeBack={busy ? undefined : onTakeBack}
    >
      <b>
        {when} aktarımı: {unchangedIds.length} müşteri
      </b>
    </TakeBackCard>
  );
}
