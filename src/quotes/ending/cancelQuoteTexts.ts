import { notReceivedNote } from '#/cash/cancel/collectionCancelTexts';
import { formatDayMonthWeekday, formatMonthYear, formatTimeHm, monthKey } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { isRetailSale, type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { salesStaffByUid, type UserRights } from '#/model/rights';
import type { UserRecord } from '#/model/user';

/** Work that was done stays owed, whatever becomes of its sale. */
export const finishedWorkNote = (appointment: AppointmentRecord | null | undefined) =>
  appointment?.durum === 'tamam' && appointment.isId
    ? 'Yapılan iş müşterinin borcunda kalır; alınmayacaksa işi ayrıca iptal et.'
    : '';

/** The visit that was given for the quote can go with it, as long as it lies ahead. */
export function appointmentCancelOffer(
  { randevuId }: Pick<QuoteRecord, 'randevuId'>,
  appointment: AppointmentRecord | null,
  mayCancelAppointments: boolean,
) {
  if (!randevuId) return {};
  if (appointment && !isAppointmentOpen(appointment)) return { note: finishedWorkNote(appointment) };
  // It was planned for something else, and only took this work along.
  if (appointment?.verilenTeklifId && !appointment.teklifId) return {};
  if (!appointment || !mayCancelAppointments)
    return { note: 'Verilen randevu iptal edilmez; gerekirse ayrıca iptal et.' };
  const { zaman, malzemeTalepId } = appointment;
  const day = `${formatDayMonthWeekday(zaman)} ${formatTimeHm(zaman)}`;
  return {
    option: {
      label: 'Randevuyu da iptal et',
      detail: malzemeTalepId ? `${day} · depoya giden malzeme listesi de kapanır` : day,
    },
  };
}

/** The question spoke of money, goods and visit, and of no signature: once one of them is another, it is asked anew. */
export function cancelQuoteRefusal(latest: QuoteRecord, asked: QuoteRecord): string | null {
  const what = isRetailSale(asked) ? 'satış' : 'teklif';
  if (latest.durum === 'iptal') return `Bu ${what} bu arada iptal edildi.`;
  const isSame =
    quoteNetTotal(latest) === quoteNetTotal(asked) &&
    !latest.musteriOnay === !asked.musteriOnay &&
    (['durum', 'odenen', 'teslim', 'randevuId'] as const).every((key) => latest[key] === asked[key]);
  return isSame ? null : `Bu ${what} bu arada değişti; iptal edilmedi. Son hâline bakıp yeniden dene.`;
}

/** A month's commission is written once: what falls through later has to be taken off by hand. */
export function earlierCommissionNote(sale: QuoteRecord, business: UserRecord, now: Date): string {
  const soldOn = sale.sonucTarihi ?? sale.tarih;
  const isOfSeller = sale.durum === 'kabul' && salesStaffByUid(business).has(sale.hazirlayanUid);
  return isOfSeller && monthKey(soldOn) < monthKey(now)
    ? `${formatMonthYear(soldOn)} primi yazıldıysa "Satışçı primi"nde düzeltilmeli.`
    : '';
}

/** What is cancelled, and what becomes of the goods and the money. */
export function cancelQuoteQuestion(
  quote: QuoteRecord,
  { usesCashDesk }: Pick<UserRights, 'usesCashDesk'>,
  ...notes: (string | undefined)[]
): string {
  const { musteriAd, odenen, durum, teslim } = quote;
  const isSold = isRetailSale(quote) && durum === 'kabul';
  return [
    `${quoteNumberLabel(quote)} · ${musteriAd} · ${formatLira(quoteNetTotal(quote))}.`,
    isSold &&
      teslim !== 'tamam' &&
      'Ürünler depoda müşteriye teslim bekliyor; iptal edilince depodaki teslim işi de kapanır, ürün verilmez.',
    isSold &&
      teslim === 'tamam' &&
      'Teslim edilen ürünler stoğa geri girer; geri gelmediyse sayımda düzelir.',
    odenen > 0 && `Alınan ${formatLira(odenen)} işletmede kalır; iptalden sonra iade edilebilir.`,
    odenen > 0 && usesCashDesk && notReceivedNote,
    ...notes,
  ]
    .filter(Boolean)
    .join(' ');
}
