import type { PurchaseRecord } from '#/model/purchase';
import { type Change, turnedInto } from '#cloud/functions/change';
import { type Step, withReason } from '#cloud/functions/log/step';
import { missingGoods, receiptDifferences } from '#cloud/functions/purchasing/receiptDifferences';

/** Only what the owner may want to look into: cancelled orders, and goods that didn't come as ordered. */
export function purchaseSteps(change: Change<PurchaseRecord>): Step[] {
  const { before, after } = change;
  if (!before) return [];
  const name = after.siparisNo || 'Satın alma talebi';
  if (turnedInto(change, 'durum') === 'iptal') {
    const yazi = withReason(`${name} iptal edildi`, after.iptalSebep);
    return [{ olay: 'satinalma.iptal', tur: 'toptanci', yazi }];
  }
  const wrong = receiptDifferences(before.kalemler, after.kalemler);
  if (turnedInto(change, 'eksikKapandi')) wrong.push(...missingGoods(after.kalemler));
  return wrong.map(({ ad, text }) => ({
    olay: 'satinalma.fark',
    tur: 'toptanci',
    yazi: `${name}: ${ad} ${text}`,
  }));
}
