import { splitWorkDescription } from '#/jobs/workDescription';
import { daysBetween } from '#/kit/text/calendar';
import { formatDayMonth, formatDayMonthWeekday, formatTimeHm } from '#/kit/text/dates';
import {
  isCoveredByLongerPhrase,
  joinWithVe,
  lowerFirstUnlessAbbreviation,
  upperFirstUnlessName,
} from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';
import { customerLetter } from '#/model/customerMessages';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

const changeHint = 'Bir değişiklik olursa bu numaradan bize ulaşabilirsiniz.';

interface Visit {
  tur: AppointmentRecord['tur'];
  start: Date;
  aciklama: string;
  isNew: boolean;
  customer: CustomerRecord;
  business: UserRecord;
  /** For the words of the trade. */
  vocabulary: Parameters<typeof splitWorkDescription>[1];
}

/** Tells the customer the day in his own words; the office reads it over before it goes. */
export function appointmentMessageText(visit: Visit): string {
  const { tur, start, aciklama, isNew, customer, business, vocabulary } = visit;
  const when = `${formatDayMonthWeekday(start)} saat ${formatTimeHm(start)}`;
  const made = isNew ? 'oluşturulmuştur' : 'güncellenmiştir';
  const framed = (text: string) => customerLetter(customer, business, text);

  if (tur === 'gorusme' || isSalesRepresentative(business)) {
    const topic = aciklama.trim() && ` (${aciklama.trim()})`;
    const planned = isNew ? `${when} için görüşmemizi planladık` : `görüşmemizi yeniden planladık: ${when}`;
    return framed(`${planned}${topic}. ${changeHint}`);
  }
  if (tur === 'kesif') {
    return framed(
      `${when} için keşif randevunuz ${made}. Ekibimiz yerinde inceleyip yapılacak işi ve gereken malzemeyi belirleyecek. ${changeHint}`,
    );
  }
  const { kinds, items, complaint } = splitWorkDescription(aciklama, vocabulary);
  return framed(
    `${when} için ${workPhrase([...kinds, ...items])} ${made}.${topicSentence(complaint)} ${changeHint}`,
  );
}

function workPhrase(phrases: readonly string[]): string {
  const distinct = new Map(
    phrases
      .map(lowerFirstUnlessAbbreviation)
      .filter((phrase) => phrase !== '')
      .map((phrase) => [toLowerCaseTr(phrase), phrase]),
  );
  const all = [...distinct.values()];
  const said = all.filter((phrase) => !all.some((other) => isCoveredByLongerPhrase(phrase, other)));
  return said.length > 0 ? `${joinWithVe(said)} randevunuz` : 'servis randevunuz';
}

/** What he has reported, or what the office has planned. */
function topicSentence(topic: string): string {
  if (!topic) return '';
  const end = /[.!?…]$/.test(topic) ? '' : '.';
  return ` Konu: ${upperFirstUnlessName(topic)}${end}`;
}

/** A text that was changed by hand, and the time for which it was written. */
export interface EditedMessage {
  text: string;
  writtenFor: Date;
}

/** Whether the customer would read another day or hour than the one that is saved. */
export function isMessageOutOfDate({ text, writtenFor }: EditedMessage, start: Date): boolean {
  if (writtenFor.getTime() === start.getTime()) return false;
  // "21 Mart" doesn't name the first of March.
  const day = new RegExp(`(?<!\\d)${formatDayMonth(start)}`);
  return !text.includes(formatTimeHm(start)) || !day.test(text);
}

export function appointmentReminderText(
  customer: CustomerRecord,
  business: UserRecord,
  start: Date,
  now: Date,
): string {
  const days = daysBetween(start, now);
  const day = days === 0 ? 'bugün' : days === 1 ? 'yarın' : formatDayMonthWeekday(start);
  return customerLetter(
    customer,
    business,
    `${day} saat ${formatTimeHm(start)} için randevunuzu hatırlatırız. Değişiklik olursa bu numaradan yazabilirsiniz.`,
  );
}
