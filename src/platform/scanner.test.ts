import { BarcodeScanner } from '@capacitor-mlkit/barcode-scanning';
import { expect, test, vi } from 'vitest';
import { startScanning } from '#/platform/scanner';

vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => true } }));
vi.mock('#/platform/permissions', () => ({ requestPermission: async () => 'granted' }));
vi.mock('@capacitor-mlkit/barcode-scanning', () => ({
  BarcodeScanner: {
    addListener: vi.fn(async () => ({ remove: vi.fn() })),
    // What goes to the phone is written as JSON.
    startScan: async (options: unknown) => void JSON.stringify(options),
    stopScan: vi.fn(),
    isTorchAvailable: async () => ({ available: true }),
  },
}));

test('the installed application reads with the phone, which is sent nothing of the page', async () => {
  vi.stubGlobal('document', { documentElement: { classList: { add: vi.fn(), remove: vi.fn() } } });
  // An element knows what drew it, and that the element.
  const element = {} as HTMLVideoElement;
  Object.assign(element, { drawnBy: { element } });
  const read = vi.fn();
  expect(await startScanning(element, element, read)).toHaveProperty('toggleTorch');

  const [, tell] = vi.mocked(BarcodeScanner.addListener).mock.calls[0]! as unknown as [
    string,
    (seen: object) => void,
  ];
  tell({ barcodes: [{ rawValue: ' ' }, { rawValue: ' 869 ', cornerPoints: [[0, 0]] }, { rawValue: '870' }] });
  expect(read.mock.calls).toEqual([['869']]);
});
