import type { StockCount, StockCountLine } from '#/model/stockCount';
import { isTeamVehicleKey } from '#/model/teamVehicle';
import { type Fields, serverTime } from '#/model/writes';

/** The depot, or the vehicle of a holder of material. */
export type CountPlace = { holderId: string; name: string } | 'depo';

export interface CountStart {
  place: CountPlace;
  /** "" counts everything that lies there. */
  category: string;
  /** By stock card, or by the vehicle's own line keys. */
  lines: { [key: string]: Pick<StockCountLine, 'stokId' | 'ad' | 'birim'> };
  by: { uid: string; name: string };
}

/** Nothing in it says what should be there: whoever counts doesn't see it. */
export const newStockCountToMap = ({ place, category, lines, by }: CountStart): Fields => ({
  ...placeFields(place),
  kapsam: category ? 'kategori' : 'hepsi',
  kategori: category,
  durum: 'sayiliyor',
  sayanUid: by.uid,
  sayanAd: by.name,
  baslangic: serverTime,
  satirlar: Object.fromEntries(
    Object.entries(lines).map(([key, line]) => [key, { ...line, ad: line.ad.trim(), sayilan: null }]),
  ),
});

function placeFields(place: CountPlace): Partial<StockCount> {
  if (place === 'depo') return { konum: 'depo' };
  const { holderId, name } = place;
  return isTeamVehicleKey(holderId)
    ? { konum: 'arac', tasiyici: holderId, aracAd: name }
    : { konum: 'arac', ustaUid: holderId, ustaAd: name };
}

/** To be merged: a line's key may hold dots, which a path of an update would take apart. */
export function countLineFields(
  key: string,
  { sayilan, sebep, not }: Partial<Pick<StockCountLine, 'sayilan' | 'sebep' | 'not'>>,
  now = new Date(),
): Fields {
  const line: Fields = {};
  if (sayilan !== undefined) {
    line.sayilan = sayilan;
    line.sayimAni = sayilan === null ? null : serverTime;
    line.telefonAni = sayilan === null ? null : now;
  }
  if (sebep !== undefined) line.sebep = sebep;
  if (not !== undefined) line.not = not.trim();
  return { satirlar: { [key]: line }, guncelleme: serverTime };
}
