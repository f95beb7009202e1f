import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { leastQuantity } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import type { PurchaseRecord } from '#/model/purchase';
import { type Change, turnedInto } from '#cloud/functions/change';
import { type Step, withReason } from '#cloud/functions/log/step';
import { countedGoods } from '#cloud/functions/purchasing/goodsReceived';
import { missingGoods, receiptDifferences } from '#cloud/functions/purchasing/receiptDifferences';
import { exactQuantity } from '#cloud/functions/stock/averageCost';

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

/** What differed when the depot took in an invoice's goods without an order. */
export function acceptanceSteps(change: Change<MaterialRequestRecord>): Step[] {
  const { tur, faturaNo, tedarikciAd } = change.after;
  if (tur !== 'kabul' || turnedInto(change, 'durum') !== 'teslim') return [];
  const name = faturaNo ? `Fatura ${faturaNo}` : tedarikciAd;
  return countedGoods(change.after).flatMap(({ ad, birim, expected, arrived }) => {
    const difference = exactQuantity(arrived - expected);
    if (Math.abs(difference) <= leastQuantity) return [];
    const quantity = formatQuantityWithUnit(birim, Math.abs(difference));
    const yazi = `${name}: ${ad} ${quantity} ${difference > 0 ? 'fazla geldi' : 'eksik'}`;
    return [{ olay: 'satinalma.fark', tur: 'toptanci', yazi }];
  });
}
