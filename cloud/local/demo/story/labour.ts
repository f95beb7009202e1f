import type { LabourLine } from '#/model/labourLine';
import type { LabourRow } from '#/model/labourList';
import type { Firm } from '#cloud/local/demo/story/Firm';
import type { Visit } from '#cloud/local/demo/story/visits';

/** Work with its price for the customer and what the technician earns with it, as of today. */
const prices: { [id: string]: Omit<LabourRow, 'id'> } = {
  klimaBakim: { ad: 'Klima bakımı', birim: 'adet', fiyat: 2_400, hakedis: 350 },
  kombiBakim: { ad: 'Kombi yıllık bakımı', birim: 'adet', fiyat: 2_800, hakedis: 400 },
  ariza: { ad: 'Arıza tespiti ve onarım', birim: 'iş', fiyat: 1_600, hakedis: 300 },
  gaz: { ad: 'Gaz dolumu işçiliği', birim: 'iş', fiyat: 1_900, hakedis: 350 },
  petek: { ad: 'Petek temizliği', birim: 'adet', fiyat: 750, hakedis: 120 },
  klimaMontaj: { ad: 'Klima montajı', birim: 'adet', fiyat: 8_500, hakedis: 1_300 },
  kombiMontaj: { ad: 'Kombi montajı', birim: 'adet', fiyat: 9_800, hakedis: 1_500 },
  sokum: { ad: 'Klima sökümü', birim: 'adet', fiyat: 2_200, hakedis: 400 },
  tesisat: { ad: 'Bakır boru çekimi', birim: 'metre', fiyat: 420, hakedis: 60 },
};
export const labourRows: LabourRow[] = Object.entries(prices).map(([id, row]) => ({ id, ...row }));

export const labourOf = (firm: Firm, kalemId: string, adet = 1): LabourLine => {
  const { ad, birim, fiyat } = prices[kalemId]!;
  return { kalemId, ad, birim, adet, birimFiyat: firm.priced(fiyat) };
};

/** What accounting writes on a finished visit. */
export function writeEarning(firm: Firm, { id, technician }: Visit, work: string, count = 1): void {
  const { ad: hakedisKalem, ...price } = prices[work]!;
  const hakedis = firm.priced(price.hakedis) * count;
  firm.change(`randevular/${id}`, { hakedis, hakedisKalem });
  firm.earned.set(technician, (firm.earned.get(technician) ?? 0) + hakedis);
}
