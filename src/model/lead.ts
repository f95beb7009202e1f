import { formatPersonName } from '#/kit/text/names';
import { compareDates } from '#/kit/text/order';
import { date, Field, isMap, oneOf, type RecordOf, record, typedText } from '#/model/record';

/** How the last call with a prospect ended. */
export const leadStates = [
  { key: 'aranacak', label: 'Aranacak' },
  { key: 'olumlu', label: 'Olumlu' },
  { key: 'olumsuz', label: 'Olumsuz' },
  { key: 'musteri', label: 'Müşteri oldu' },
] as const;

export interface LeadNote {
  tarih: Date;
  yazi: string;
}

/** Notes without a date or text are dropped; the newest stands first. */
const notes = new Field<LeadNote[]>((stored, now) =>
  (Array.isArray(stored) ? stored.filter(isMap) : [])
    .flatMap((entry) => {
      const tarih = date.read(entry.tarih, now, entry);
      const yazi = typeof entry.yazi === 'string' ? entry.yazi.trim() : '';
      return tarih && yazi ? [{ tarih, yazi }] : [];
    })
    .sort((a, b) => compareDates(b.tarih, a.tarih)),
);

/** Somebody whom the makers of the application want to win as a user. */
export const lead = record({
  ad: typedText,
  soyad: typedText,
  tel: typedText,
  meslek: typedText,
  durum: oneOf(
    leadStates.map((state) => state.key),
    'aranacak',
  ),
  istek: typedText,
  /** The meeting at which the application is shown. */
  randevu: date,
  notlar: notes,
  olusturma: date,
  guncelleme: date,
});
export type LeadRecord = RecordOf<typeof lead>;

export const leadDisplayName = ({ ad, soyad }: Pick<LeadRecord, 'ad' | 'soyad'>) =>
  soyad.trim() ? formatPersonName(`${ad} ${soyad}`) : ad.trim();

/** A meeting is upcoming until an hour after its start. */
export const hasUpcomingMeeting = ({ randevu }: Pick<LeadRecord, 'randevu'>, now: Date) =>
  randevu !== null && randevu.getTime() > now.getTime() - 3_600_000;
