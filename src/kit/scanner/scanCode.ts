import { page } from '#/kit/pages/page';
import { pushScreen } from '#/kit/pages/pageStack';

export interface CodeScannerProps {
  /** Takes one code after the other, and gives the text to show for each. */
  onCode?: (code: string) => string;
}
const codeScannerPage = page<CodeScannerProps, string>(() =>
  import('#/kit/scanner/CodeScannerPage').then((module) => module.CodeScannerPage),
);

/** The first bar code or QR code in front of the camera. Undefined when the person gave up. */
export const scanCode = (): Promise<string | undefined> => pushScreen(codeScannerPage, {});

/** Every code, until the person has finished: for counting the shelves. */
export const scanCodesContinuously = async (onCode: (code: string) => string): Promise<void> => {
  await pushScreen(codeScannerPage, { onCode });
};
