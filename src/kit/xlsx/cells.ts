import { clockOf } from '#/kit/text/calendar';
import { formatDateTime } from '#/kit/text/dates';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { xmlText } from '#/kit/xlsx/xmlText';

/** A cell names its look by the place in the list of `workbookPackage.ts`. */
export const cellStyles = { plain: 0, bold: 1, text: 2, fraction: 3, whole: 4, day: 5, moment: 6 };

export const textCell = (place: string, text: string, style: number) =>
  `<c r="${place}" s="${style}" t="inlineStr"><is><t xml:space="preserve">${xmlText(text)}</t></is></c>`;

export const numberCell = (place: string, value: number) =>
  `<c r="${place}" s="${hasDecimals(value) ? cellStyles.fraction : cellStyles.whole}"><v>${value}</v></c>`;

/** At the two places that are shown. */
const hasDecimals = (value: number) => roundAwayFromZero(value * 100) % 100 !== 0;

const dayLength = 24 * 60 * 60_000;

/**
 * Spreadsheets count the days since the end of 1899; midnight is a day without a time. Undefined for years that they
 * can't show: people mistype them.
 */
export function dateCell(place: string, date: Date): string | undefined {
  const { year, month, day, hour, minute } = clockOf(date);
  if (!(year > 1900 && year < 10_000)) return undefined;
  const days = (Date.UTC(year, month - 1, day, hour, minute) - Date.UTC(1899, 11, 30)) / dayLength;
  return `<c r="${place}" s="${Number.isInteger(days) ? cellStyles.day : cellStyles.moment}"><v>${days}</v></c>`;
}

/** The same as text. */
export const dateCellText = (date: Date) => formatDateTime(date).replace(' 00:00', '');
