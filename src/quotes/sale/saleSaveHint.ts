/*
 * Picks the sentence that tells what saving an edited sale sets off, from the sale's durum and
 * whether an approval is needed.
 */
import type { QuoteRecord } from '#/model/quote';

/** What saving other goods leads to. */
export function saleSaveHint(sale: QuoteRecord | undefined, needsNoApproval: boolean): string | undefined {
  if (!sale) return undefined;
  if (sale.durum !== 'kabul') return needsNoApproval ? undefined : 'Kaydedince onay yeniden sorulur.';
  const delivery = 'Kaydedince depo yeni listeyle teslim eder.';
  return needsNoApproval ? delivery : `${delivery} Tutar onay sınırını aşarsa satış yeniden onaya gider.`;
}
