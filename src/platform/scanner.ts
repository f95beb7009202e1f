import { Capacitor } from '@capacitor/core';
import { BarcodeScanner } from '@capacitor-mlkit/barcode-scanning';
import { requestPermission } from '#/platform/permissions';

export interface Scanning {
  /** Where the phone has a light. */
  toggleTorch?: () => Promise<void>;
  stop: () => Promise<void>;
}

/** While the phone's camera runs, its picture lies behind the page: `html` has this class. */
const cameraBehindPage = 'cameraBehindPage';

/**
 * Reads codes of all kinds with the back camera until it is stopped; the same code is told again and again. A
 * browser shows the picture in the given element.
 */
export async function startScanning(
  video: HTMLVideoElement,
  onCode: (code: string) => void,
): Promise<Scanning | 'refused' | 'failed'> {
  const isPhone = Capacitor.isNativePlatform();
  const page = document.documentElement.classList;
  try {
    if ((await requestPermission('camera')) !== 'granted') return 'refused';
    if (!isPhone) await teachBrowserToRead();
    const listener = await BarcodeScanner.addListener('barcodesScanned', ({ barcodes }) => {
      const code = barcodes.map((one) => one.rawValue?.trim()).find(Boolean);
      if (code) onCode(code);
    });
    if (isPhone) page.add(cameraBehindPage);
    const stop = async () => {
      page.remove(cameraBehindPage);
      await listener.remove();
      await BarcodeScanner.stopScan();
    };
    try {
      await BarcodeScanner.startScan(isPhone ? undefined : { videoElement: video });
    } catch (error) {
      await stop();
      throw error;
    }
    const { available } = await BarcodeScanner.isTorchAvailable();
    return { stop, ...(available && { toggleTorch: () => BarcodeScanner.toggleTorch() }) };
  } catch (error) {
    console.error('Kamera açılamadı: ', error);
    return error instanceof DOMException && error.name === 'NotAllowedError' ? 'refused' : 'failed';
  }
}

/** Few browsers read codes by themselves. */
async function teachBrowserToRead(): Promise<void> {
  if ('BarcodeDetector' in window) return;
  const [{ prepareZXingModule }, { default: reader }] = await Promise.all([
    import('barcode-detector/polyfill'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ]);
  prepareZXingModule({ overrides: { locateFile: () => reader } });
}
