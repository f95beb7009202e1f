import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url';
import type { SeenCode } from '#/platform/codeInFrame';

/** Always the same object: given another one, the package loads its file anew. */
const overrides = { locateFile: () => wasm };

interface CodeReader {
  detect(video: HTMLVideoElement): Promise<readonly SeenCode[]>;
}

/** Few browsers read codes by themselves. */
export async function codeReader(): Promise<CodeReader> {
  const { BarcodeDetector } = window as { BarcodeDetector?: new () => CodeReader };
  if (BarcodeDetector) return new BarcodeDetector();
  const { prepareZXingModule, readBarcodes } = await import('zxing-wasm/reader');
  void prepareZXingModule({ overrides, fireImmediately: true });
  const canvas = document.createElement('canvas');
  const picture = canvas.getContext('2d', { willReadFrequently: true })!;
  return {
    async detect(video) {
      canvas.width = video.videoWidth;
      canvas.height = video.videoHeight;
      picture.drawImage(video, 0, 0);
      const codes = await readBarcodes(picture.getImageData(0, 0, canvas.width, canvas.height), {
        textMode: 'Plain',
        // In a soft picture two or three lines across the bars may agree on another number, whose check digit fits.
        minLineCount: 8,
      });
      return codes.map(({ text, position: { topLeft, topRight, bottomRight, bottomLeft } }) => ({
        rawValue: text,
        cornerPoints: [topLeft, topRight, bottomRight, bottomLeft],
      }));
    },
  };
}
