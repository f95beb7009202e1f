import type { Content } from 'pdfmake/interfaces';
import type { PdfPicture } from '#/kit/pdf/decodeStoredImage';
import { boxRadius, pdfBoxes } from '#/kit/pdf/pdfBoxes';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { pdfCaption } from '#/kit/pdf/pdfTexts';

interface SignatureBox {
  name: string;
  heading: string;
  signature?: PdfPicture | null;
  /** Under the line. */
  label?: string;
}

/** Boxes side by side are equally high and their lines stand level, however long the names are. */
export const pdfSignatureBoxes = (...boxes: SignatureBox[]): Content =>
  pdfBoxes(
    boxes.map(({ heading, name, signature, label = 'İmza' }) => [
      { stack: [{ ...pdfCaption(heading), margin: [0, 7 - boxRadius, 0, 0] }, nameOf(name)] },
      signature ? { image: signature.image, fit: [200, 40] } : { stack: [] },
      { stack: [pdfRule(0.6, pdfColors.grey), labelOf(label)] },
    ]),
    { gap: 20 },
    ['auto', 40],
  );

export const pdfSignatureBox = (box: SignatureBox) => pdfSignatureBoxes(box);

const nameOf = (name: string): Content => ({
  text: name || ' ',
  bold: true,
  fontSize: 10,
  margin: [0, 2, 0, 0],
  // Two lines.
  maxHeight: 24,
});

const labelOf = (text: string): Content => ({
  text,
  fontSize: 8,
  color: pdfColors.grey,
  margin: [0, 3, 0, 6 - boxRadius],
});
