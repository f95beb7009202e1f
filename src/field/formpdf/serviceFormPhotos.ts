import type { Content } from 'pdfmake/interfaces';
import type { FormPhoto } from '#/field/formpdf/buildServiceFormPdf';
import { decodeStoredImage, type PdfPicture } from '#/kit/pdf/decodeStoredImage';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfCaption } from '#/kit/pdf/pdfTexts';
import { toBase64 } from '#/platform/base64';

const gap = 10;
/** Half of what the margins of the form leave of the paper. */
const cell = { width: (595.28 - 2 * 36 - gap) / 2, height: 128 };

interface Shown {
  picture: PdfPicture;
  label: string;
}

/**
 * Two in a row, those from before the work first. Only where there are both does it say which are which: a technician's
 * are all kept as taken after it, also that of the fault. What can't be read as a picture is left out.
 */
export function serviceFormPhotos(photos: readonly FormPhoto[]): Content[] {
  const picturesOf = (tur: FormPhoto['tur']) =>
    photos
      .filter((photo) => photo.tur === tur)
      .flatMap((photo) => decodeStoredImage(toBase64(photo.bytes)) ?? []);
  const [before, after] = [picturesOf('once'), picturesOf('sonra')];
  const hasBoth = before.length > 0 && after.length > 0;
  const shown: Shown[] = [
    ...before.map((picture) => ({ picture, label: hasBoth ? 'Önce' : '' })),
    ...after.map((picture) => ({ picture, label: hasBoth ? 'Sonra' : '' })),
  ];

  const rows = shown.flatMap((photo, index) => (index % 2 === 0 ? [[photo, shown[index + 1]]] : []));
  return rows.map(([left, right], index) => ({
    unbreakable: true,
    stack: [
      ...(index === 0 ? [{ ...pdfCaption('Fotoğraflar'), margin: [0, 10, 0, 4] } as Content] : []),
      { columns: [photoCell(left!), right ? photoCell(right) : { width: '*', text: '' }], columnGap: gap },
    ],
    margin: [0, 0, 0, 8],
  }));
}

function photoCell({ picture, label }: Shown): Content & { width: number } {
  const scale = Math.min(cell.width / picture.ratio, cell.height);
  const [width, height] = [scale * picture.ratio, scale];
  return {
    width: cell.width,
    stack: [
      { canvas: [{ type: 'rect', x: 0, y: 0, w: cell.width, h: cell.height, r: 4, color: pdfColors.photo }] },
      {
        image: picture.image,
        width,
        height,
        relativePosition: { x: (cell.width - width) / 2, y: (cell.height - height) / 2 - cell.height },
      },
      { text: label, fontSize: 8, color: pdfColors.grey, margin: [0, 3, 0, 0] },
    ],
  };
}
