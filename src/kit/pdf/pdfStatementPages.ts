import { pdfColors } from '#/kit/pdf/pdfColors';
import type { PdfPages } from '#/kit/pdf/writePdf';

/** The edges of an account's pages: whose account it is heads the later ones. */
export const pdfStatementPages = (
  heading: string,
  footnote = '',
): Pick<PdfPages, 'margins' | 'runningHeader' | 'footer'> => ({
  margins: [40, 36, 40, 32],
  runningHeader: {
    height: 20,
    content: () => ({ text: heading, fontSize: 9, color: pdfColors.grey, maxHeight: 11 }),
  },
  footer: {
    height: 18,
    content: ({ page, pageCount }) => ({
      text: `Sayfa ${page}/${pageCount}${footnote && ` · ${footnote}`}`,
      fontSize: 8,
      color: pdfColors.grey,
      alignment: 'right',
      margin: [0, 8, 0, 0],
    }),
  },
});
