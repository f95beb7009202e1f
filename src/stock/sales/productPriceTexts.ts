import type { StatusTone } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StockCardRecord } from '#/model/stockCard';
import { brandModelLine } from '#/model/stockSearch';

/** "ECA · Proteus · son satış 1.200 ₺ · alış 900 ₺ · kâr 300 ₺": a sales representative enters both prices alike. */
export function productPricesText(card: StockCardRecord): string {
  const { satisFiyati, alisFiyati } = card;
  return joinNonBlankWithDot([
    brandModelLine(card),
    satisFiyati > 0 ? `son satış ${formatLira(satisFiyati)}` : '',
    alisFiyati > 0 ? `alış ${formatLira(alisFiyati)}` : '',
    satisFiyati > 0 && alisFiyati > 0 ? `kâr ${formatLira(satisFiyati - alisFiyati)}` : '',
  ]);
}

/** How the price last asked compares with the one before it. */
export function priceChange(prices: readonly number[]): { text: string; tone?: StatusTone } {
  const [before, last] = prices.slice(-2);
  if (before === undefined || last === undefined || before === last) return { text: 'son teklif' };
  return last > before
    ? { text: `▲ ${formatLira(last - before)}`, tone: 'hata' }
    : { text: `▼ ${formatLira(before - last)}`, tone: 'tamam' };
}
