import { isSameDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { isHeldMeeting, isUnderway } from '#/model/appointmentState';
import { type MissingItem, missingItem } from '#/model/missingItem';
import { listOf } from '#/model/record';
import { type Fields, removed, serverTime } from '#/model/writes';

/*
 * What each step of a visit changes in its document. Office, technician and server write at the same time, so a
 * step names its own keys and no others.
 */

export function appointmentStateFields(durum: AppointmentRecord['durum'], now: Date): Fields {
  if (durum === 'yolda') return { durum, yolaCikis: now };
  return durum === 'basladi' ? { durum, baslama: now } : { durum };
}

export const appointmentCancelFields = (reason: string, by: string): Fields => ({
  durum: 'iptal',
  iptalSebep: reason.trim(),
  iptalEden: by.trim(),
  iptalTarihi: serverTime,
});

/** How far a visit is. */
export type Course = Pick<AppointmentRecord, 'durum' | 'yolaCikis' | 'baslama' | 'sozZamani'>;
/** Says nothing of `baslama`: the access rules refuse it when he has begun meanwhile. */
export const notOnTheWay = { durum: 'bekliyor', yolaCikis: null } as const satisfies Partial<Course>;
/** Nobody has set out for it or begun: otherwise it would show yesterday's times, and never be late. */
export const waitingFields = { ...notOnTheWay, baslama: null } as const satisfies Partial<Course>;
/** The promise of begun work was kept, and would read as broken. */
export const toBeginAnew = { ...waitingFields, sozZamani: null } as const satisfies Partial<Course>;

export const appointmentReopenFields: Fields = {
  ...waitingFields,
  iptalSebep: removed,
  iptalEden: removed,
  iptalTarihi: removed,
};

/** A meeting held without a word keeps the note that was there. */
export const meetingHeldFields = (note: string, now: Date): Fields => ({
  ...appointmentStateFields('basladi', now),
  ...(note.trim() && { kesifNotu: note.trim() }),
});

/**
 * What was under way waits again once it goes to a colleague, or to a day other than the one on which he set out or
 * began; a meeting that was held, once its seller has to come again. Undefined where that changes nothing.
 */
export function courseOnceMoved(
  before: AppointmentRecord,
  after: Pick<AppointmentRecord, 'zaman' | 'atananUid'>,
): Partial<Course> | undefined {
  const { durum, zaman, baslama, yolaCikis } = before;
  if (!isUnderway(before)) return undefined;
  if (isHeldMeeting(before)) {
    // An hour before that only puts the record right.
    const isAgain = after.zaman.getTime() !== zaman.getTime() && after.zaman > (baslama ?? zaman);
    return isAgain ? toBeginAnew : undefined;
  }
  const isOfItsDay = isSameDay(after.zaman, zaman) || isSameDay(after.zaman, baslama ?? yolaCikis ?? zaman);
  if (isOfItsDay && before.atananUid === after.atananUid) return undefined;
  return durum === 'basladi' ? toBeginAnew : notOnTheWay;
}

export interface Assignee {
  /** Null for nobody. */
  uid: string | null;
  name: string;
}
export const assignmentFields = ({ uid, name }: Assignee): Fields => ({ atananUid: uid, atananAd: name });
/** The visit's material goes to the same person. */
export const requestAssignmentFields = ({ uid, name }: Assignee): Fields => ({
  ustaUid: uid ?? '',
  ustaAd: name,
});

const missingItems = listOf(missingItem);

export interface ControlDecision {
  /** The items as the server has them now: an older copy would open again what was closed meanwhile. */
  known: readonly MissingItem[];
  /** What the check found missing. None approves the work. */
  missing: readonly string[];
  by: string;
  /** The approver's, as a PNG in Base64. */
  signature?: string | undefined;
}

export function controlDecisionFields({ known, missing, by, signature }: ControlDecision, now: Date): Fields {
  const found = missing
    .map((text) => text.trim())
    .filter((text) => text !== '')
    .map((metin, index) => ({
      id: `${now.getTime()}-${index}`,
      metin,
      kapandi: false,
      kapanis: null,
      foto: '',
    }));
  const isApproved = found.length === 0;
  return {
    kontrol: isApproved ? 'tamam' : 'eksik',
    eksikler: missingItems.write([...known, ...found]),
    kontrolEden: by,
    kontrolTarihi: now,
    ...(isApproved && signature && { kontrolImza: signature }),
  };
}

/** With the last open item the work goes back to the check. */
export function missingItemClosedFields(
  known: readonly MissingItem[],
  id: string,
  photo: string,
  now: Date,
): Fields {
  const items = known.map((item) =>
    item.id === id && !item.kapandi ? { ...item, kapandi: true, kapanis: now, foto: photo } : item,
  );
  return {
    eksikler: missingItems.write(items),
    ...(items.every((item) => item.kapandi) && { kontrol: 'bekliyor' }),
  };
}
