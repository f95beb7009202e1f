import { roundAwayFromZero } from '#/kit/text/numbers';
import { xmlText } from '#/kit/xlsx/xmlText';

/** A cell names its look by the place in the list of `workbookPackage.ts`. */
export const cellStyles = { plain: 0, bold: 1, text: 2, fraction: 3, whole: 4 };

export const textCell = (place: string, text: string, style: number) =>
  `<c r="${place}" s="${style}" t="inlineStr"><is><t xml:space="preserve">${xmlText(text)}</t></is></c>`;

export const numberCell = (place: string, value: number) =>
  `<c r="${place}" s="${hasDecimals(value) ? cellStyles.fraction : cellStyles.whole}"><v>${value}</v></c>`;

/** At the two places that are shown. */
const hasDecimals = (value: number) => roundAwayFromZero(value * 100) % 100 !== 0;
