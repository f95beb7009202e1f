import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StockCardRecord } from '#/model/stockCard';
import { hasPackageUnit, isServiceCard, stockAvailabilityText } from '#/model/stockLevel';

export interface SeenOfStock {
  seesStock: boolean;
  seesPrices: boolean;
}

/** "Stokta 10 adet · satış 150 ₺/adet · 1 kutu = 100 adet · 8690000000012" */
export function stockRowDetail(card: StockCardRecord, { seesStock, seesPrices }: SeenOfStock): string {
  const { kartTuru, satisFiyati, birim, paketAdi, paketMiktari, barkod } = card;
  return joinNonBlankWithDot([
    seesStock && kartTuru !== 'hizmet' ? stockAvailabilityText(card) : '',
    seesPrices && satisFiyati >= 1 ? `satış ${formatLira(satisFiyati)}/${birim}` : '',
    hasPackageUnit(card) ? `1 ${paketAdi} = ${formatQuantityWithUnit(birim, paketMiktari)}` : '',
    barkod,
  ]);
}

const sources: Record<string, string> = { teklif: 'Tekliften', fatura: 'Faturadan' };
export const cardSource = ({ kaynak }: StockCardRecord) => sources[kaynak] ?? 'Depodan';

/** "Tekliften · Ayşe · stokta 0 adet" */
export const pendingCardDetail = (card: StockCardRecord): string =>
  joinNonBlankWithDot([
    cardSource(card),
    card.isteyen,
    isServiceCard(card) ? '' : `stokta ${formatQuantityWithUnit(card.birim, card.miktar)}`,
  ]);
