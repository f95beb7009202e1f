import { dateOrNow, decimal, oneOf, type RecordOf, record, text, whole } from '#/model/record';

/** One change of a card's quantity, in the depot or in a vehicle. Only the server writes them. */
export const stockMovement = record({
  stokId: text,
  tur: text,
  /** Into the place above 0, out of it below; 0 when only the cost changed. */
  miktar: decimal,
  /** What lay there afterwards. */
  sonra: decimal,
  tarih: dateOrNow,
  ad: text,
  birim: text,
  /** Both halves of a transfer carry the same. */
  kaynak: text,
  aciklama: text,
  yapan: text,
  konum: oneOf(['depo', 'arac'], 'depo'),
  aracAd: text,
  ustaUid: text,
  ustaAd: text,
  randevuId: text,
  birimMaliyet: whole,
  tutar: whole,
});
export type StockMovementRecord = RecordOf<typeof stockMovement>;

/** Of the movement with the same id. */
export const stockMovementCost = record({ birimMaliyet: whole, tutar: whole });
type StockMovementCost = RecordOf<typeof stockMovementCost>;

/** Null hides all costs, those of older movements too, which carry them themselves. */
export function withMovementCosts(
  movements: readonly StockMovementRecord[],
  costs: ReadonlyMap<string, StockMovementCost> | null,
): StockMovementRecord[] {
  return movements.map((movement) => {
    const { birimMaliyet, tutar } = costs
      ? (costs.get(movement.id) ?? movement)
      : { birimMaliyet: 0, tutar: 0 };
    return { ...movement, birimMaliyet, tutar };
  });
}

const depotLabels: Record<string, string> = {
  acilis: 'Açılış (devir)',
  giris: 'Stok girişi',
  alim: 'Mal kabul (alış)',
  zimmet: 'Ustaya teslim',
  iade: 'Ustadan iade',
  satis: 'Müşteriye satış',
  sarf: 'İşte kullanım',
  sayim: 'Sayım farkı',
  maliyet: 'Maliyet düzeltme',
};
const vehicleLabels: Record<string, string> = {
  zimmet: 'Araca teslim',
  iade: 'Depoya iade',
  sayim: 'Araç sayım farkı',
  aktarma: 'Ekip aracına aktarma',
};

export const movementKindLabel = ({ tur, konum }: Pick<StockMovementRecord, 'tur' | 'konum'>) =>
  (konum === 'arac' ? vehicleLabels[tur] : undefined) ?? depotLabels[tur] ?? 'Düzeltme';

type Place = Pick<StockMovementRecord, 'konum' | 'aracAd' | 'ustaAd'>;
export function movementPlaceLabel({ konum, aracAd, ustaAd }: Place): string {
  if (konum === 'depo') return 'Ana depo';
  return aracAd ? `${aracAd} · ekip aracı` : `${ustaAd || 'Usta'} · araç`;
}
