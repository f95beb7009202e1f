import { unzlibSync } from 'fflate';
import { fromBase64 } from '#/platform/base64';

/** A picture that a document can hold. */
export interface PdfPicture {
  /** As a data address. */
  image: string;
  /** Width by height, of the picture as it is seen. */
  ratio: number;
}

/**
 * A logo or signature as it is stored: PNG or JPEG, in Base64. Null when there is none or it can't be read: a
 * damaged one would stop the whole document.
 */
export function decodeStoredImage(stored: string | null): PdfPicture | null {
  if (!stored) return null;
  try {
    const view = new DataView(fromBase64(stored).buffer);
    const isPng = view.getUint32(0) === 0x89504e47;
    const [width, height] = isPng ? pngSize(view) : jpegSize(view);
    if (width === 0 || height === 0) return null;
    return { image: `data:image/${isPng ? 'png' : 'jpeg'};base64,${stored}`, ratio: width / height };
  } catch {
    return null;
  }
}

type Size = [width: number, height: number];

function pngSize(view: DataView<ArrayBuffer>): Size {
  const pixels: Uint8Array[] = [];
  for (let start = 8; start < view.byteLength; start += 12 + view.getUint32(start)) {
    const isPixels = view.getUint32(start + 4) === 0x49444154;
    if (isPixels) pixels.push(new Uint8Array(view.buffer, start + 8, view.getUint32(start)));
  }
  // Fails when they are cut off or damaged.
  unzlibSync(joined(pixels));
  return [view.getUint32(16), view.getUint32(20)];
}

function joined(parts: Uint8Array[]): Uint8Array {
  const whole = new Uint8Array(parts.reduce((length, part) => length + part.length, 0));
  let start = 0;
  for (const part of parts) {
    whole.set(part, start);
    start += part.length;
  }
  return whole;
}

const jpegStart = 0xffd8;
const cameraNotes = 0xffe1;
/** The segments that begin a picture; the three others of this range hold tables. */
const isFrame = (marker: number) =>
  marker >= 0xffc0 && marker <= 0xffcf && ![0xffc4, 0xffc8, 0xffcc].includes(marker);

function jpegSize(view: DataView): Size {
  if (view.getUint16(0) !== jpegStart) throw new Error('Neither PNG nor JPEG');
  let onItsSide = false;
  let start = 2;
  while (!isFrame(view.getUint16(start))) {
    if (view.getUint16(start) === cameraNotes) onItsSide ||= isOnItsSide(view, start + 4);
    start += 2 + view.getUint16(start + 2);
  }
  const size: Size = [view.getUint16(start + 7), view.getUint16(start + 5)];
  return onItsSide ? [size[1], size[0]] : size;
}

/** A phone held upright stores the picture lying, with a note to turn it. */
function isOnItsSide(view: DataView, start: number): boolean {
  if (view.getUint32(start) !== 0x45786966) return false; // "Exif"
  const notes = start + 6;
  const little = view.getUint16(notes) === 0x4949;
  const list = notes + view.getUint32(notes + 4, little);
  for (let index = 0; index < view.getUint16(list, little); index++) {
    const entry = list + 2 + index * 12;
    if (view.getUint16(entry, little) === 0x0112) return view.getUint16(entry + 8, little) > 4;
  }
  return false;
}
