import { formatDate } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import type { UserRecord } from '#/model/user';
import { becameOrBegan, type Change, turnedInto } from '#cloud/functions/change';
import type { Message } from '#cloud/functions/cloud';
import { ownerAnd, tell } from '#cloud/functions/notify/tell';

const ofWork = {
  hedef: 'isler',
  given: 'Yeni iş',
  taken: 'Bu iş artık sende değil',
  moved: 'İşin saati değişti',
  cancelled: 'İş iptal edildi',
} as const;
const ofMeeting = {
  hedef: 'takvim',
  given: 'Yeni görüşme',
  taken: 'Bu görüşme artık sende değil',
  moved: 'Görüşmenin saati değişti',
  cancelled: 'Görüşme iptal edildi',
} as const;

/** Who goes there hears of every change of his day; the office, when somebody is ready. */
export function visitMessages(change: Change<AppointmentRecord>, business: UserRecord): Message[] {
  const { before, after } = change;
  const { hedef, ...titles } = after.tur === 'gorusme' ? ofMeeting : ofWork;
  const about = joinNonBlankWithDot([
    after.musteriAd,
    formatDate(after.zaman, 'd MMMM HH:mm'),
    after.aciklama,
  ]);
  const toAssignee = (uid: string | null, title: string) => tell([uid], title, about, hedef);
  // A meeting that was held stays begun until its offer is written.
  const isOpen = after.tur === 'gorusme' ? after.durum === 'bekliyor' : isAppointmentOpen(after);
  const messages: Message[] = [];

  const assignee = becameOrBegan(change, 'atananUid');
  if (turnedInto(change, 'durum') === 'iptal') {
    messages.push(...toAssignee(before!.atananUid, titles.cancelled));
  } else if (isOpen && assignee !== undefined) {
    messages.push(...toAssignee(assignee, titles.given));
    if (before) messages.push(...toAssignee(before.atananUid, titles.taken));
  } else if (isOpen && before?.durum === 'iptal') {
    messages.push(...toAssignee(after.atananUid, titles.given));
  } else if (isOpen && before && before.zaman.getTime() !== after.zaman.getTime()) {
    messages.push(...toAssignee(after.atananUid, titles.moved));
  }

  const check = turnedInto(change, 'kontrol');
  if (check === 'bekliyor' && business.isletme) {
    const checkers = ownerAnd(business, 'mudur', 'muhendis');
    messages.push(...tell(checkers, 'İş bitti, son kontrol bekliyor', about, 'isler'));
  }
  if (check === 'eksik') messages.push(...toAssignee(after.atananUid, 'İşte eksik var'));
  return messages;
}
