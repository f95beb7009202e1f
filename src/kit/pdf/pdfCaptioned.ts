import type { Content } from 'pdfmake/interfaces';
import { pdfCaption } from '#/kit/pdf/pdfTexts';

/** Lines under their small heading, with space above them. */
export const pdfCaptioned = (caption: string, lines: Content[], space = 0) => ({
  stack: [pdfCaption(caption), { stack: lines, margin: [0, 3, 0, 0] } as Content],
  margin: [0, space, 0, 0] as [number, number, number, number],
});
