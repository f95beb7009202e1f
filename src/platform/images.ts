/** Within a square of `maxSide`, in the same proportions, never larger than it was. */
export function fittedSize(width: number, height: number, maxSide: number) {
  const scale = Math.min(1, maxSide / Math.max(width, height));
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) };
}

/** An upright JPEG that fits in a square; `quality` up to 100. Fails when the file isn't a picture. */
export async function fitJpeg(
  file: Blob,
  maxSide: number,
  quality: number,
): Promise<Uint8Array<ArrayBuffer>> {
  const picture = await createImageBitmap(file);
  const { width, height } = fittedSize(picture.width, picture.height, maxSide);
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d')!;
  // A transparent logo would otherwise stand on black.
  context.fillStyle = '#fff';
  context.fillRect(0, 0, width, height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, width, height);
  picture.close();
  const jpeg = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', quality / 100));
  if (!jpeg) throw new Error('Picture not writable');
  return new Uint8Array(await jpeg.arrayBuffer());
}
