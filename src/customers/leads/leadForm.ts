import { addDays, atTime } from '#/kit/text/calendar';
import { formatDayMonthWeekday, formatTimeHm } from '#/kit/text/dates';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { type LeadNote, type LeadRecord, lead, leadDisplayName } from '#/model/lead';

export type LeadForm = Omit<LeadRecord, 'id' | 'olusturma' | 'guncelleme'> & {
  /** Still in its field, not among the notes. */
  newNote: string;
};

export function leadForm(opened: LeadRecord | undefined): LeadForm {
  const { id, olusturma, guncelleme, ...values } = opened ?? lead.read('', {}, new Date());
  return { ...values, newNote: '' };
}

export function hasUnsavedLeadChanges(form: LeadForm, start: LeadForm): boolean {
  const texts = ['ad', 'soyad', 'tel', 'meslek', 'istek', 'durum'] as const;
  return (
    texts.some((key) => form[key] !== start[key]) ||
    form.newNote.trim() !== '' ||
    form.randevu?.getTime() !== start.randevu?.getTime() ||
    form.notlar.length !== start.notlar.length ||
    form.notlar.some((note, place) => note !== start.notlar[place])
  );
}

export interface LeadFormProblems {
  ad?: string | undefined;
  tel?: string | undefined;
}

/** Somebody who can't be called is no prospect. */
export const leadFormProblems = ({ ad, tel }: LeadForm): LeadFormProblems => ({
  ...(!ad.trim() && { ad: 'Adını yaz.' }),
  ...(!normalizePhoneForWhatsApp(tel) && { tel: 'Geçerli bir telefon numarası yaz (Örn. 0532 123 45 67).' }),
});

/** The notes with the one that is being typed on top. */
export function notesWithNew({ newNote, notlar }: LeadForm, now: Date): LeadNote[] {
  const yazi = newNote.trim();
  return yazi ? [{ tarih: now, yazi }, ...notlar] : notlar;
}

export function buildLeadFromForm(
  form: LeadForm,
  { id, olusturma }: Pick<LeadRecord, 'id' | 'olusturma'>,
  now: Date,
): LeadRecord {
  const { newNote, ...values } = form;
  return {
    ...values,
    id,
    notlar: notesWithNew(form, now),
    olusturma: olusturma ?? now,
    guncelleme: now,
  };
}

/** Whoever agreed to a meeting is no longer only to be called. */
export const withMeeting = (form: LeadForm, randevu: Date): LeadForm => ({
  ...form,
  randevu,
  durum: form.durum === 'aranacak' ? 'olumlu' : form.durum,
});

/** What the pickers start from: tomorrow at ten, or the meeting that is being moved. */
export function meetingQuestion(meeting: Date | null, now: Date) {
  const start = meeting ?? atTime(addDays(now, 1), 10);
  return {
    first: now,
    last: addDays(now, 365),
    initial: start < now ? now : start,
    start,
  };
}

export function meetingMessageText(person: Pick<LeadRecord, 'ad' | 'soyad'>, meeting: Date): string {
  const greeting = `Sayın ${leadDisplayName(person) || 'Müşterimiz'}`;
  return (
    `${greeting},\nOrtafel tanıtım görüşmemiz ${formatDayMonthWeekday(meeting)}, saat ${formatTimeHm(meeting)} ` +
    'olarak planlandı. Bir değişiklik olursa bu numaradan yazabilirsiniz.\n\nSaygılarımızla,\nOrtafel'
  );
}
