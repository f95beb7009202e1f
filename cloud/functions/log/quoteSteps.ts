import { formatLira } from '#/kit/text/money';
import {
  isRetailSale,
  type QuoteRecord,
  quoteCancellation,
  quoteNetTotal,
  quoteNumberLabel,
} from '#/model/quote';
import { type Change, turnedInto } from '#cloud/functions/change';
import { type Step, withReason } from '#cloud/functions/log/step';

/** From the first draft to the invoice. */
export function quoteSteps(change: Change<QuoteRecord>): Step[] {
  const { before, after } = change;
  const { musteriId, musteriAd, onayNotu, faturaNo, faturaKdv } = after;
  const kind = isRetailSale(after) ? 'satış' : 'teklif';
  const name = after.no >= 1 ? `${quoteNumberLabel(after)} ${kind}i` : kind === 'satış' ? 'Satış' : 'Teklif';
  const amount = formatLira(quoteNetTotal(after));
  const steps: [olay: string, what: string][] = [];

  if (!before) steps.push(['yeni', `hazırlandı · ${amount}`]);
  const state = turnedInto(change, 'durum');
  if (state === 'gonderildi') steps.push(['gonderildi', 'müşteriye gönderildi']);
  if (state === 'kabul') steps.push(['kabul', `kabul edildi · ${amount}`]);
  if (state === 'ret') steps.push(['ret', 'olmadı']);
  if (state === 'iptal') steps.push(['iptal', withReason('iptal edildi', quoteCancellation(after)!.sebep)]);

  const approval = state === 'iptal' ? undefined : turnedInto(change, 'onay');
  if (approval === 'bekliyor') steps.push(['onayda', 'onaya gönderildi']);
  if (approval === 'onaylandi') steps.push(['onay', `onaylandı · ${amount}`]);
  if (approval === 'revize' || approval === 'reddedildi') {
    steps.push(['geri', withReason('geri gönderildi', onayNotu)]);
  }
  if (turnedInto(change, 'faturaNo')) steps.push(['kapanis', `kapatıldı · fatura ${faturaNo}`]);
  if (before && before.faturaKdv !== faturaKdv) {
    const [old, vat] = [before.faturaKdv, faturaKdv].map(formatLira);
    steps.push(['kdv', `için müşterinin borcundaki KDV ${old} → ${vat}`]);
  }

  return steps.map(([olay, what]) => ({
    olay: `teklif.${olay}`,
    yazi: `${name} ${what}`,
    musteriId,
    musteriAd,
  }));
}
