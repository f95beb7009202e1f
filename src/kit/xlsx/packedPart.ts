import { strToU8, ZipDeflate, type ZipInputFile } from 'fflate';

/** A part of a zip file, as it will stand in there. */
export interface PackedPart extends Pick<ZipInputFile, 'size' | 'crc' | 'compression'> {
  pieces: readonly Uint8Array<ArrayBuffer>[];
}

/** Packs each text before it takes the next: of a long sheet, all of them together are too much for a small phone. */
export function packedPart(texts: Iterable<string>): PackedPart {
  const pieces: Uint8Array<ArrayBuffer>[] = [];
  const packer = new ZipDeflate('');
  packer.ondata = (error, piece) => {
    if (error) throw error;
    pieces.push(piece);
  };
  for (const text of texts) packer.push(strToU8(text));
  packer.push(new Uint8Array(), true);
  const { size, crc, compression } = packer;
  return { size, crc, compression, pieces };
}
