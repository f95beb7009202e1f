import { formatLira } from '#/kit/text/money';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockCount } from '#/model/stockCount';
import { type Change, turnedInto } from '#cloud/functions/change';
import type { Step } from '#cloud/functions/log/step';

export function stockCardSteps(change: Change<StockCardRecord>): Step[] {
  const { before, after } = change;
  const active = turnedInto(change, 'aktif');
  const steps: Step[] = [];
  if (active === false) steps.push({ olay: 'stok.arsiv', yazi: `${after.ad} arşive alındı` });
  if (active === true) steps.push({ olay: 'stok.arsiv', yazi: `${after.ad} arşivden çıkarıldı` });
  if (before) steps.push(...salePriceSteps(after.ad, before.satisFiyati, after.satisFiyati));
  return steps;
}

export const salePriceSteps = (name: string, before: number, after: number): Step[] =>
  before === after
    ? []
    : [{ olay: 'stok.fiyat', yazi: `${name} satış fiyatı ${formatLira(before)} → ${formatLira(after)}` }];

/** The log is also handed on as a file: it tells that a purchase price changed, never the price. */
export const purchasePriceStep = (name: string): Step => ({
  olay: 'stok.fiyat',
  yazi: `${name} alış fiyatı değişti`,
});

export function stockCountSteps(change: Change<StockCount>): Step[] {
  if (turnedInto(change, 'durum') !== 'tamam') return [];
  const { aracAd, ustaAd, farklar } = change.after;
  const differences = Object.values(farklar).filter((line) => line.fark !== 0).length;
  const place = aracAd || ustaAd || 'Ana depo';
  return [
    {
      olay: 'stok.sayim',
      yazi: `${place} sayıldı · ${differences > 0 ? `${differences} fark` : 'fark yok'}`,
    },
  ];
}
