import { formatDate } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import type { UserRecord } from '#/model/user';
import { becameOrBegan, type Change, turnedInto } from '#cloud/functions/change';
import type { Message } from '#cloud/functions/cloud';
import { ownerAnd, tell } from '#cloud/functions/notify/tell';

/** Who goes there hears of every change of his day; the office, when somebody is ready. */
export function visitMessages(change: Change<AppointmentRecord>, business: UserRecord): Message[] {
  const { before, after } = change;
  // Meetings are planned by those who hold them.
  if (after.tur === 'gorusme') return [];
  const about = joinNonBlankWithDot([
    after.musteriAd,
    formatDate(after.zaman, 'd MMMM HH:mm'),
    after.aciklama,
  ]);
  const toTechnician = (uid: string | null, title: string) => tell([uid], title, about, 'isler');
  const isOpen = after.durum !== 'tamam' && after.durum !== 'iptal';
  const messages: Message[] = [];

  const technician = becameOrBegan(change, 'atananUid');
  if (turnedInto(change, 'durum') === 'iptal') {
    messages.push(...toTechnician(before!.atananUid, 'İş iptal edildi'));
  } else if (isOpen && technician !== undefined) {
    messages.push(...toTechnician(technician, 'Yeni iş'));
    if (before) messages.push(...toTechnician(before.atananUid, 'Bu iş artık sende değil'));
  } else if (isOpen && before?.durum === 'iptal') {
    messages.push(...toTechnician(after.atananUid, 'Yeni iş'));
  } else if (isOpen && before && before.zaman.getTime() !== after.zaman.getTime()) {
    messages.push(...toTechnician(after.atananUid, 'İşin saati değişti'));
  }

  const check = turnedInto(change, 'kontrol');
  if (check === 'bekliyor' && business.isletme) {
    const checkers = ownerAnd(business, 'mudur', 'muhendis');
    messages.push(...tell(checkers, 'İş bitti, son kontrol bekliyor', about, 'isler'));
  }
  if (check === 'eksik') messages.push(...toTechnician(after.atananUid, 'İşte eksik var'));
  return messages;
}
