import { formatDayMonthWeekday, formatTimeHm } from '#/kit/text/dates';
import { formatMinutesShort } from '#/kit/text/durations';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';

export type InfoKind = 'time' | 'meeting' | 'technician' | 'work' | 'place';

/** When, who, what and where: each a line with its icon. */
export function appointmentInfoRows(one: AppointmentRecord): [InfoKind, string][] {
  const isMeeting = one.tur === 'gorusme';
  const who = one.atananAd.trim();
  const rows: [InfoKind, string][] = [
    [
      'time',
      joinNonBlankWithDot([
        formatDayMonthWeekday(one.zaman),
        formatTimeHm(one.zaman),
        isMeeting ? '' : formatMinutesShort(one.sure || 60),
      ]),
    ],
    isMeeting
      ? ['meeting', joinNonBlankWithDot(['Satış görüşmesi', who])]
      : ['technician', who ? `Teknik servis: ${who}` : 'Teknik servis atanmamış'],
    ['work', joinNonBlankWithDot([one.aciklama.trim(), one.cihazBaslik.trim()])],
    ['place', one.musteriAdres.trim()],
  ];
  return rows.filter(([, text]) => text !== '');
}
