import { callFunction } from '#/data/cloudFunctions';
import { describeCallableErrorPreferServerText } from '#/data/errorTexts';
import { waitForPendingWrites } from '#/data/pendingWrites';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { PageHandle } from '#/kit/pages/usePage';
import type { Sent } from '#/model/calls';
import type { StockCount } from '#/model/stockCount';

interface CountStepOptions {
  /** Those to be counted again. */
  lines?: readonly string[];
  /** What is said once it is done. */
  done?: string;
}

/**
 * Only the server knows what should be there: it compares, and it corrects the stock. True once it has; the page
 * then follows the count's new state.
 */
export async function submitCountAction(
  countId: string,
  step: Sent<'sayimIslem'>['islem'],
  { isOpen }: Pick<PageHandle<unknown>, 'isOpen'>,
  { lines = [], done }: CountStepOptions = {},
): Promise<boolean> {
  // A field saves itself when it is left.
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  await waitForPendingWrites();
  if (!isOpen()) return false;
  try {
    const { durum } = await callFunction('sayimIslem', {
      sayimId: countId,
      islem: step,
      yeniden: lines,
    });
    const message = step === 'gonder' ? comparedMessage(durum) : done;
    if (message && isOpen()) showSnackMessage(message);
    return true;
  } catch (error) {
    if (isOpen()) showSnackMessage(describeCallableErrorPreferServerText(error));
    return false;
  }
}

function comparedMessage(state: StockCount['durum']): string | undefined {
  if (state === 'yeniden') return 'Bazı kalemlerde büyük fark var; onları yeniden say.';
  return state === 'tamam' ? 'Fark çıkmadı; sayım bitti.' : undefined;
}
