import { formatDateLong, formatDayMonth, formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { appointmentMark } from '#/model/appointmentMarks';
import { isRetailSale, type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { whoGoes } from '#/model/technicianWhoLeft';
import { isSalesRepresentative, type UserRecord } from '#/model/user';
import { mayChangeGoods, mayChangeInPlace } from '#/quotes/changeRules';

export const quoteDetailTitle = (quote: QuoteRecord) =>
  `${isRetailSale(quote) ? 'Satış' : 'Teklif'} · ${quoteNumberLabel(quote)}`;

export const quotePreparedLine = ({ yapan, tarih }: QuoteRecord, { isletme }: UserRecord) =>
  isletme && yapan.trim() ? `Hazırlayan ${yapan.trim()} · ${formatDayMonth(tarih)}` : formatDateLong(tarih);

/** Elsewhere the money is collected on the job, not on the quote. */
export const showsRemainingBalance = (business: UserRecord) =>
  business.isletme || isSalesRepresentative(business);

interface Editing {
  customerIsKnown: boolean;
  maySell: boolean;
}
export const canEditQuote = (quote: QuoteRecord, { customerIsKnown, maySell }: Editing) =>
  maySell && customerIsKnown && (mayChangeInPlace(quote) || mayChangeGoods(quote));

export function quoteAppointmentText(
  appointment: AppointmentRecord | null | undefined,
  around: { today: Date; business: UserRecord },
): string {
  if (!appointment) return 'Randevu verildi.';
  const when = `Randevu ${formatDayMonthTime(appointment.zaman)}`;
  const state = appointmentMark(appointment, around).text;
  return joinNonBlankWithDot([when, whoGoes(appointment, around.business), state]);
}
