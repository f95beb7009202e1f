import { BarcodeScanner } from '@capacitor-mlkit/barcode-scanning';
import { scanInBrowser } from '#/platform/browserScanner';
import { isPhone } from '#/platform/isPhone';
import { requestPermission } from '#/platform/permissions';

export interface Scanning {
  /** Where the phone has a light. */
  toggleTorch?: () => Promise<void>;
  stop: () => Promise<void>;
}

/** Refused by the person, or by a browser that has no camera for pages without TLS. */
export type NoCamera = 'refused' | 'needsHttps' | 'failed';

/** While the phone's camera runs, its picture lies behind the page: `html` has this class. */
const cameraBehindPage = 'cameraBehindPage';

/**
 * Reads codes of all kinds with the back camera until it is stopped; the same code is told again and again. A
 * browser shows the picture in the given element, and reads only what lies in the frame over its middle.
 */
export async function startScanning(
  video: HTMLVideoElement,
  frame: HTMLElement,
  onCode: (code: string) => void,
): Promise<Scanning | NoCamera> {
  if (!isPhone() && !window.isSecureContext) return 'needsHttps';
  try {
    if ((await requestPermission('camera')) !== 'granted') return 'refused';
    return await (isPhone() ? scanWithPhone(onCode) : scanInBrowser(video, frame, onCode));
  } catch (error) {
    console.error('Kamera açılamadı: ', error);
    return error instanceof DOMException && error.name === 'NotAllowedError' ? 'refused' : 'failed';
  }
}

async function scanWithPhone(onCode: (code: string) => void): Promise<Scanning> {
  const page = document.documentElement.classList;
  const listener = await BarcodeScanner.addListener('barcodesScanned', ({ barcodes }) => {
    const code = barcodes.map((one) => one.rawValue?.trim()).find(Boolean);
    if (code) onCode(code);
  });
  page.add(cameraBehindPage);
  const stop = async () => {
    page.remove(cameraBehindPage);
    await listener.remove();
    await BarcodeScanner.stopScan();
  };
  try {
    await BarcodeScanner.startScan();
  } catch (error) {
    await stop();
    throw error;
  }
  const { available } = await BarcodeScanner.isTorchAvailable();
  return { stop, ...(available && { toggleTorch: () => BarcodeScanner.toggleTorch() }) };
}
