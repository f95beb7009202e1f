import { roundAwayFromZero } from '#/kit/text/numbers';
import { costSummary } from '#/model/costSummary';
import type { LineItem } from '#/model/lineItem';
import type { Fields } from '#/model/writes';
import type { Firm } from '#cloud/local/demo/story/Firm';

/** What the server works out for a quote or a job: the lines themselves hold no cost. */
export function costDocument(firm: Firm, lines: readonly LineItem[]): Fields {
  const kalemler = lines.map(({ stokId, ad }) => ({
    stokId: stokId ?? '',
    ad,
    birimMaliyet: stokId ? firm.warehouse.unitCost(stokId) : 0,
  }));
  const toplam = lines.reduce(
    (total, { miktar }, index) => total + roundAwayFromZero(miktar * kalemler[index]!.birimMaliyet),
    0,
  );
  const maliyetsiz = kalemler.filter((line) => line.birimMaliyet === 0).length;
  return { ...costSummary.whole({ toplam, maliyetsiz, kalemler }), guncelleme: firm.now };
}
