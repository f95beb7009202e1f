import { paintSignatureStrokes } from '#/kit/signature/paintSignatureStrokes';
import type { Strokes } from '#/kit/signature/strokes';

const margin = 8;
/** Documents print signatures small, and records hold them as text. */
const largest = { width: 600, height: 240, scale: 1.5 };

/** Where the signature lies on its pad, and how large its image becomes. Null without a point. */
export function signatureFrame(strokes: Strokes) {
  const points = strokes.flat();
  if (points.length === 0) return null;
  const xs = points.map(({ x }) => x);
  const ys = points.map(({ y }) => y);
  const left = Math.min(...xs) - margin;
  const top = Math.min(...ys) - margin;
  const width = Math.max(...xs) + margin - left;
  const height = Math.max(...ys) + margin - top;
  const scale = Math.min(largest.scale, largest.width / width, largest.height / height);
  return {
    left,
    top,
    scale,
    width: Math.max(1, Math.round(width * scale)),
    height: Math.max(1, Math.round(height * scale)),
  };
}

/** The signature without paper behind it, cut to its size. Null when nothing was drawn. */
export async function strokesToPng(strokes: Strokes): Promise<Uint8Array<ArrayBuffer> | null> {
  const frame = signatureFrame(strokes);
  if (!frame) return null;
  const canvas = document.createElement('canvas');
  canvas.width = frame.width;
  canvas.height = frame.height;
  const context = canvas.getContext('2d')!;
  context.scale(frame.scale, frame.scale);
  context.translate(-frame.left, -frame.top);
  paintSignatureStrokes(context, strokes);
  const png = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/png'));
  return png && new Uint8Array(await png.arrayBuffer());
}
