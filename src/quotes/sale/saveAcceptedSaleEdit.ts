/*
 * Sends the edited lines of an existing sale to the server function and reports the outcome. The
 * lines are checked locally first; on success the page closes and a message follows from the
 * status in the answer. A problem or a failed call comes back as text, with the page still open.
 */
import { callFunction } from '#/data/cloudFunctions';
import { describeFailedStep } from '#/data/errorTexts';
import { waitForPendingWrites } from '#/data/pendingWrites';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { PageHandle } from '#/kit/pages/usePage';
import { type LineItem, lineItem } from '#/model/lineItem';
import type { QuoteRecord } from '#/model/quote';
import { retailSaleProblem } from '#/quotes/retail/retailSale';

/**
 * Other goods on a sale that was made already: the depot's list, the stock and the approval follow on the server.
 * Gives what went wrong.
 */
export async function saveAcceptedSaleEdit(
  sale: QuoteRecord,
  lines: readonly LineItem[],
  page: PageHandle<void>,
): Promise<string | null> {
  const problem = retailSaleProblem(lines, sale.indirim);
  if (problem) return problem;
  try {
    // The request carries only the sale's id and the lines. Without this wait the server could
    // work from a record that lacks earlier local writes.
    await waitForPendingWrites();
    const request = { teklifId: sale.id, kalemler: lines.map(lineItem.write) };
    // The durum in the answer, not the one on the passed sale, decides which message is shown.
    const { durum } = await callFunction('perakendeSatisiDuzenle', request, {
      seconds: 30,
    });
    page.close();
    showSnackMessage(
      durum === 'kabul'
        ? 'Satış güncellendi; depo yeni listeyle teslim eder.'
        : 'Satış onaya gitti. Onaylanınca Teklifler\'den açıp "Satış oldu" de; ödeme alınır, depoya düşer.',
    );
    return null;
  } catch (error) {
    console.error('Satış kaydedilemedi: ', error);
    return describeFailedStep(error, 'Satış kaydedilemedi');
  }
}
