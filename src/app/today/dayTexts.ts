/*
 * Turns the result of dayOverview and the due records into the greeting, the sentence and the key
 * figures of a home. It computes no days itself: the lists and counts arrive ready, and seesTheDay
 * and worksInDepot decide which wording fits the viewer.
 */
import { type DayOverview, seesTheDay, worksInDepot } from '#/app/today/day';
import { type DueRecords, moneyDue } from '#/app/today/due/dueRecords';
import { greetingForTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { toUpperTr } from '#/kit/text/turkish';
import type { KeyFigure } from '#/kit/views/KeyFigureRow';
import type { Actor } from '#/model/user';
import IconBuild from '~icons/ic/outline-build';
import IconDone from '~icons/ic/outline-check-circle';
import IconEvent from '~icons/ic/outline-event';
import IconPayments from '~icons/ic/outline-payments';
import IconToday from '~icons/ic/outline-today';

/** "Günaydın, Elif"; the greeting alone for who has told no name. */
export function greetingWithFirstName(now: Date, name: string): string {
  // A blank name splits into one empty string, which is falsy, so the greeting stands alone. The
  // capital is made by Turkish rules: "ilker" becomes "İlker" and "ışıl" becomes "Işıl".
  const [first] = name.trim().split(/\s+/);
  return first
    ? `${greetingForTime(now)}, ${toUpperTr(first.charAt(0))}${first.slice(1)}`
    : greetingForTime(now);
}

/** What the day holds, in one sentence. */
export function daySentence(viewer: Actor, day: DayOverview, openRequests: number): string {
  if (seesTheDay(viewer)) {
    if (day.today.length === 0) return 'Bugün randevu yok.';
    const closed = day.closedToday > 0 ? `, ${day.closedToday} tanesi kapandı` : '';
    return `Bugün ${day.today.length} işin var${closed}.`;
  }
  // The order matters: somebody without a department would also fail the depot check below and get
  // the general wish instead of the hint.
  if (viewer.person.departmanlar.length === 0) return 'Departmanın seçilmemiş; patronundan iste.';
  if (!worksInDepot(viewer)) return 'Kolay gelsin.';
  return openRequests > 0 ? `${openRequests} depo işi bekliyor.` : 'Bekleyen malzeme talebi yok.';
}

/** The owner's devices and money; for his staff, how far the day is. */
export function dayKeyFigures(day: DayOverview | undefined, due: DueRecords | undefined): KeyFigure[] {
  // The presence of due picks the set of figures, not what is in it: an empty object still gives
  // the owner's three, with undefined values until the records are there.
  const today = { icon: IconToday, value: day?.today.length, label: 'Bugünkü iş' };
  return due
    ? [
        today,
        { icon: IconBuild, value: due.maintenance?.length, label: 'Bakımı gelen' },
        {
          icon: IconPayments,
          value: due.payments && formatLira(moneyDue(due.payments)),
          label: 'Ödemesi gelen',
        },
      ]
    : [
        today,
        { icon: IconDone, value: day?.closedToday, label: 'Kapanan' },
        { icon: IconEvent, value: day?.tomorrow.length, label: 'Yarın' },
      ];
}
