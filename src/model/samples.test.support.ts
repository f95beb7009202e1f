import { momentAt } from '#/kit/text/calendar';
import { user } from '#/model/user';

/** Wednesday, 30 December 2026, at ten in the morning. */
export const now = momentAt(2026, 12, 30, 10);

/** A date as the database gives it. */
export const stored = (date: Date | string) => ({ toDate: () => new Date(date) });

/** An amount or a sentence with the spaces of a keyboard. */
export const plain = (text: string) => text.replaceAll('\u00a0', ' ');

/** The owner of a business with a team. */
export const owner = user.read('patron', { isletme: true }, now);

/** Whoever works for himself. */
export const alone = user.read('patron', {}, now);

/** Somebody of the owner's team. */
export const member = (...departmanlar: string[]) =>
  user.read('uye', { rol: 'calisan', isletmeUid: 'patron', departmanlar }, now);
