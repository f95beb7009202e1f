import { addDays, atTime } from '#/kit/text/calendar';
import { formatDayMonthWeekday, formatTimeHm } from '#/kit/text/dates';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { type LeadNote, type LeadRecord, lead, leadDisplayName } from '#/model/lead';
import { union, type Write, without } from '#/model/writes';

export type LeadForm = Omit<LeadRecord, 'id' | 'notlar' | 'olusturma' | 'guncelleme'>;

export function leadForm(stored: LeadRecord | undefined): LeadForm {
  const { id, notlar, olusturma, guncelleme, ...values } = stored ?? lead.read('', {}, new Date());
  return values;
}

/** Colleagues write notes about the same person: what was done here is laid over theirs. */
export interface NoteEdits {
  /** Still in its field. */
  typed: string;
  added: readonly LeadNote[];
  dropped: readonly LeadNote[];
}
export const noNoteEdits: NoteEdits = { typed: '', added: [], dropped: [] };

export const hasNoteEdits = ({ typed, added, dropped }: NoteEdits) =>
  typed.trim() !== '' || added.length + dropped.length > 0;

/** The note that is being typed becomes the newest. */
export function withTypedNote(edits: NoteEdits, now: Date): NoteEdits {
  const yazi = edits.typed.trim();
  return yazi ? { ...edits, typed: '', added: [{ tarih: now, yazi }, ...edits.added] } : edits;
}

const isSameNote = (a: LeadNote) => (b: LeadNote) =>
  a.yazi === b.yazi && a.tarih.getTime() === b.tarih.getTime();

export const withoutNote = ({ typed, added, dropped }: NoteEdits, note: LeadNote): NoteEdits =>
  added.some(isSameNote(note))
    ? { typed, dropped, added: added.filter((one) => !isSameNote(note)(one)) }
    : { typed, added, dropped: [...dropped, note] };

export const shownNotes = (stored: readonly LeadNote[], { added, dropped }: NoteEdits): LeadNote[] => [
  ...added,
  ...stored.filter((note) => !dropped.some(isSameNote(note))),
];

export interface LeadFormProblems {
  ad?: string | undefined;
  tel?: string | undefined;
}

/** Somebody who can't be called is no prospect. */
export const leadFormProblems = ({ ad, tel }: LeadForm): LeadFormProblems => ({
  ...(!ad.trim() && { ad: 'Adını yaz.' }),
  ...(!normalizePhoneForWhatsApp(tel) && { tel: 'Geçerli bir telefon numarası yaz (Örn. 0532 123 45 67).' }),
});

interface EditedLead {
  id: string;
  form: LeadForm;
  notes: NoteEdits;
  /** Undefined for a new one. */
  stored: LeadRecord | undefined;
  now: Date;
}

export function leadWrites({ id, form, notes, stored, now }: EditedLead): Write[] {
  const path = `gorusmeler/${id}`;
  const { added, dropped } = withTypedNote(notes, now);
  if (!stored) {
    return [{ path, set: lead.whole({ ...form, notlar: [...added], olusturma: now, guncelleme: now }) }];
  }
  const edited = { ...lead.edited(stored, { ...stored, ...form }), guncelleme: now };
  return [
    { path, update: added.length > 0 ? { ...edited, notlar: union(...added) } : edited },
    ...(dropped.length > 0 ? [{ path, update: { notlar: without(...dropped) } }] : []),
  ];
}

/** Whoever agreed to a meeting is no longer only to be called. */
export const withMeeting = ({ durum }: LeadForm, randevu: Date): Partial<LeadForm> => ({
  randevu,
  ...(durum === 'aranacak' && { durum: 'olumlu' }),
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
