import { clockOf } from '#/kit/text/calendar';
import { formatTimeHm } from '#/kit/text/dates';

/** By the last word of the spoken number: "üç" takes "te", "kırk" takes "ta". */
const ones = ['', 'de', 'de', 'te', 'te', 'te', 'da', 'de', 'de', 'da'];
const tens = ['da', 'da', 'de', 'da', 'ta', 'de'];

/** At what time: "14:30'da", "13:00'te" */
export function timeWithLocative(time: Date): string {
  const { hour, minute } = clockOf(time);
  const spoken = minute || hour;
  return `${formatTimeHm(time)}'${ones[spoken % 10] || tens[spoken / 10]}`;
}
