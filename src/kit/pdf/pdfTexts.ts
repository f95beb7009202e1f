import type { Alignment, ContentText } from 'pdfmake/interfaces';
import { pdfColors } from '#/kit/pdf/pdfColors';
import type { PageContext } from '#/kit/pdf/writePdf';
import { daysBetween } from '#/kit/text/calendar';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import { toUpperTr } from '#/kit/text/turkish';
import { type UserRecord, vatNotes } from '#/model/user';

/*
 * The small texts of all documents. Those that may have nothing to say are lists, to be spread into a column.
 */

const greyLine = (text: string, fontSize: number): ContentText[] =>
  text ? [{ text, fontSize, color: pdfColors.grey }] : [];

export function pdfTaxLine({ vergiDairesi, vergiNo }: UserRecord, fontSize = 8): ContentText[] {
  const parts = [vergiDairesi && `${vergiDairesi} V.D.`, vergiNo && `Vergi no ${vergiNo}`];
  return greyLine(joinNonBlankWithDot(parts), fontSize);
}

/** The certificates that the business wants on its documents, as long as they are valid. */
export function pdfCompanyDocumentsLine({ belgeOzeti }: UserRecord, fontSize = 8): ContentText[] {
  const today = new Date();
  const shown = belgeOzeti.filter(({ pdf, bitis }) => pdf && (!bitis || daysBetween(bitis, today) >= 0));
  const texts = shown.map(({ ad, no }) => [ad.trim(), no.trim()].filter(isNotBlank).join(' '));
  return greyLine(joinNonBlankWithDot(texts), fontSize);
}

export const pdfVatNote = (
  choice: UserRecord['fiyatKdv'],
  alignment: Alignment = 'right',
  fontSize = 8.5,
): ContentText[] =>
  greyLine(vatNotes[choice], fontSize).map((note) => ({ ...note, alignment, margin: [0, 3, 0, 0] }));

export const pdfCaption = (text: string): ContentText => ({
  text: toUpperTr(text),
  bold: true,
  fontSize: 7.5,
  characterSpacing: 0.8,
  color: pdfColors.grey,
});

export const LabeledValueText = (label: string, value: string): ContentText => ({
  text: [`${label}: `, { text: value, bold: true }],
});

/** A name at the head of a one-line text, short enough that what follows it is read: the document's number. */
export const pdfShortName = (name: string): string =>
  name.length <= 36 ? name : `${name.slice(0, 36).replace(/\s+\S*$/, '')}…`;

/** A single page needs no number, but its footer keeps its height. */
export const buildPdfPageNumber = ({ page, pageCount }: PageContext, fontSize = 8): ContentText => ({
  text: pageCount < 2 ? ' ' : `Sayfa ${page}/${pageCount}`,
  fontSize,
  color: pdfColors.grey,
  noWrap: true,
});
