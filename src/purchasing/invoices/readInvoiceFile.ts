import { callFunction } from '#/data/cloudFunctions';
import { describeCallableErrorPreferServerText } from '#/data/errorTexts';
import { askCameraPermission } from '#/kit/dialogs/askCameraPermission';
import { handleCameraError } from '#/kit/dialogs/handleCameraError';
import type { Fields } from '#/model/writes';
import { toBase64 } from '#/platform/base64';
import { takePhoto } from '#/platform/camera';
import { pickFile } from '#/platform/pickFile';

const mediaTypes: Record<string, string> = {
  pdf: 'application/pdf',
  xml: 'text/xml',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
};
const accept = [
  ...new Set([...Object.values(mediaTypes), 'application/xml']),
  ...Object.keys(mediaTypes).map((ending) => `.${ending}`),
].join(',');
const mostBytes = 8 * 1024 * 1024;

export interface InvoiceFile {
  bytes: Uint8Array;
  mediaType: string;
}

/** Undefined when there is none, which has been said then. */
export async function takeInvoicePhoto(): Promise<InvoiceFile | undefined> {
  if (!(await askCameraPermission())) return undefined;
  const photo = await takePhoto({ maxSide: 2200, quality: 80 });
  if (photo instanceof Uint8Array) return { bytes: photo, mediaType: 'image/jpeg' };
  if (photo !== 'cancelled') handleCameraError(photo);
  return undefined;
}

/** By its name's ending; by what the phone says of it when the name has none. */
export function mediaTypeOfInvoice({ name, type }: Pick<File, 'name' | 'type'>): string | undefined {
  const ending = /\.([^.]+)$/.exec(name.trim())?.[1]?.toLowerCase();
  if (ending) return mediaTypes[ending];
  return type === 'application/xml' ? 'text/xml' : Object.values(mediaTypes).find((one) => one === type);
}

/** Why a file isn't worth sending; "" when it is. */
export function problemOfInvoiceFile(file: Pick<File, 'name' | 'type' | 'size'>): string {
  if (!mediaTypeOfInvoice(file)) return 'Bu dosya okunamaz; PDF, XML ya da fotoğraf seç.';
  if (file.size === 0) return 'Dosya boş; başka dosya seç.';
  return file.size > mostBytes ? 'Dosya en çok 8 MB olabilir.' : '';
}

/** Undefined when the person chose none, a text when the file is of no use. */
export async function pickInvoiceFile(): Promise<InvoiceFile | string | undefined> {
  const file = await pickFile({ accept });
  if (!file) return undefined;
  const problem = problemOfInvoiceFile(file);
  if (problem) return problem;
  try {
    return { bytes: new Uint8Array(await file.arrayBuffer()), mediaType: mediaTypeOfInvoice(file)! };
  } catch (error) {
    // It lies in somebody's cloud, or was moved since it was chosen.
    console.warn('Fatura dosyası açılamadı: ', error);
    return 'Dosya açılamadı; telefona indirip yeniden seç.';
  }
}

/** What the server found in the file, or a text that says why nothing came. */
export async function readInvoiceFile({ bytes, mediaType }: InvoiceFile): Promise<Fields | string> {
  try {
    const request = { dosya: toBase64(bytes), tur: mediaType };
    return await callFunction('alisFaturasiOku', request, { seconds: 120 });
  } catch (error) {
    return describeCallableErrorPreferServerText(error);
  }
}
