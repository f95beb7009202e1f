import { roundAwayFromZero } from '#/kit/text/numbers';
import { newStockCountToMap } from '#/model/stockCountWrites';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { type Good, goods } from '#cloud/local/demo/story/goods';
import { actor } from '#cloud/local/demo/story/materials';
import { nameOf } from '#cloud/local/demo/story/people';

const limit = 1_000;

/** The depot counts a shelf; gives the count's id and its lines. */
export function beginCount(firm: Firm, category: string): { id: string; shelf: Good[] } {
  const id = firm.newId();
  const shelf = goods.filter((one) => one.kategori === category);
  const lines = Object.fromEntries(
    shelf.map(({ id: card, ad, birim }) => [card, { stokId: card, ad, birim }]),
  );
  firm.write(`sayimlar/${id}`, newStockCountToMap({ place: 'depo', category, lines, by: actor('depo') }));
  return { id, shelf };
}

/** Every line is counted; of one card a piece is missing. */
export function countShelf(
  firm: Firm,
  { id, shelf }: { id: string; shelf: Good[] },
  lost = firm.chance.happens(0.6) ? firm.chance.one(shelf).id : '',
): void {
  const satirlar: { [card: string]: object } = {};
  const farklar: { [card: string]: object } = {};
  const money: { [card: string]: { birimMaliyet: number; tutar: number } } = {};
  for (const { id: card, ad, birim } of shelf) {
    const beklenen = firm.warehouse.card(card).quantity;
    const fark = card === lost && beklenen >= 1 ? -1 : 0;
    const sayilan = beklenen + fark;
    const sebep = fark === 0 ? '' : 'kullanim';
    satirlar[card] = { stokId: card, ad, birim, sayilan, sayimAni: firm.now, ...(sebep && { sebep }) };
    if (fark === 0) continue;
    const birimMaliyet = firm.warehouse.unitCost(card);
    farklar[card] = { beklenen, sayilan, fark };
    money[card] = { birimMaliyet, tutar: fark * birimMaliyet };
  }
  const farkTutari = Object.values(money).reduce((total, { tutar }) => total + Math.abs(tutar), 0);
  const found = { farklar, esik: limit, esikAsildi: roundAwayFromZero(farkTutari) > limit };
  const durum = lost ? 'onayda' : 'tamam';
  firm.change(`sayimlar/${id}`, { satirlar, durum, ...found, ...(!lost && { bitis: firm.now }) });
  firm.write(`sayimMaliyetleri/${id}`, { farklar: money, farkTutari, guncelleme: firm.now });
}

export function approveCount(firm: Firm, id: string): void {
  const { durum, farklar } = firm.books.get(`sayimlar/${id}`) as {
    durum: string;
    farklar: { [card: string]: { fark: number } };
  };
  if (durum !== 'onayda') return;
  for (const [card, { fark }] of Object.entries(farklar)) {
    const text = 'Kaydedilmemiş kullanım';
    firm.warehouse.book({ card, quantity: fark, kind: 'sayim', by: 'depo', source: id, text });
  }
  const approved = { onaylayanAd: nameOf('patron'), onayTarihi: firm.now, bitis: firm.now };
  firm.change(`sayimlar/${id}`, { durum: 'tamam', ...approved });
}
