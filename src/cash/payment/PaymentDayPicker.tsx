import { initialPaymentDay, paymentDayPresets, presetOfDay } from '#/cash/payment/paymentDays';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { pickDate } from '#/kit/dialogs/pickDate';
import { addDays, startOfDay } from '#/kit/text/calendar';
import { formatDayMonth, formatDayMonthWeekday } from '#/kit/text/dates';
import styles from './payment.module.css';

interface PaymentDayPickerProps {
  value: Date | null;
  onChanged: (day: Date | null) => void;
}

/** The day on which a customer promised to pay. */
export function PaymentDayPicker({ value, onChanged }: PaymentDayPickerProps) {
  const today = startOfDay(new Date());
  const preset = presetOfDay(value, today);
  const otherDay = value && !preset ? formatDayMonth(value) : 'Tarih seç';

  async function choose(days: number | null) {
    if (days !== null) return onChanged(days === preset?.key ? null : addDays(today, days));
    const day = await pickDate({
      first: today,
      last: addDays(today, 365),
      initial: initialPaymentDay(value, today),
    });
    if (day) onChanged(startOfDay(day));
  }

  return (
    <div>
      <p className={styles.label}>Ödeme günü</p>
      <SingleChoice
        label="Ödeme günü"
        options={[...paymentDayPresets, { key: null, label: otherDay }]}
        value={value ? (preset?.key ?? null) : undefined}
        onChosen={choose}
      />
      <p className={styles.hint}>
        {value
          ? `${formatDayMonthWeekday(value)}. Bir gün önce akşam 18:00'de hatırlatılır.`
          : 'Müşteri bir gün söylediyse seç; bir gün önce akşam sana hatırlatılır.'}
      </p>
    </div>
  );
}
