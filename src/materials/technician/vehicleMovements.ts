/*
 * Asks the server for recent movements of a shared vehicle and turns the untyped answer into typed
 * requests and counts. Every field is checked on the way, so a malformed entry is dropped or given
 * a neutral value instead of failing the whole answer. The parsing stands apart from the call and
 * takes the time as an argument.
 */
import { callFunction } from '#/data/cloudFunctions';
import { type MaterialRequestRecord, materialRequest } from '#/model/materialRequest';
import { isMap } from '#/model/record';
import type { Fields } from '#/model/writes';

/** A count found something else in the vehicle than its book says. */
export interface VehicleCountEntry {
  ad: string;
  birim: string;
  miktar: number;
  aciklama: string;
  /**
   * Null when the answer has no positive number of milliseconds for it.
   */
  tarih: Date | null;
}

export interface VehicleMovements {
  requests: MaterialRequestRecord[];
  counts: VehicleCountEntry[];
}

/** What happened in the vehicle that the caller shares with colleagues. Null when he shares none any more. */
export const fetchVehicleMovements = async (): Promise<VehicleMovements | null> =>
  vehicleMovementsFromResult(await callFunction('aracHareketleri', { adet: 60 }), new Date());

export function vehicleMovementsFromResult(result: Fields, now: Date): VehicleMovements | null {
  // An answer without a vehicle, or with one that has no text id, counts as sharing none.
  if (!isMap(result.arac) || !textOf(result.arac.id)) return null;
  return {
    requests: mapsOf(result.talepler)
      .filter(({ id }) => textOf(id))
      .map((sent) => materialRequest.read(textOf(sent.id), withDates(sent), now)),
    counts: mapsOf(result.sayimlar).flatMap(({ ad, birim, miktar, aciklama, tarih }) => {
      // A count whose name is blank after trimming is left out; other unusable fields become an
      // empty text, 0 or null.
      const name = textOf(ad).trim();
      if (!name) return [];
      return {
        ad: name,
        birim: textOf(birim),
        miktar: typeof miktar === 'number' && Number.isFinite(miktar) ? miktar : 0,
        aciklama: textOf(aciklama),
        tarih: typeof tarih === 'number' && tarih > 0 ? new Date(tarih) : null,
      };
    }),
  };
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
const mapsOf = (value: unknown) => (Array.isArray(value) ? value.filter(isMap) : []);

/** An answer travels as JSON, where dates are milliseconds. */
const dates = ['tarih', 'zaman', 'hazirTarih', 'teslimTarih', 'ustaOnayTarihi', 'kullanimTarihi'];
/**
 * Numbers under the listed keys become objects with toDate, the form in which materialRequest.read
 * gets them; everything else passes unchanged.
 */
const withDates = (sent: Fields): Fields =>
  Object.fromEntries(
    Object.entries(sent).map(([key, value]) =>
      dates.includes(key) && typeof value === 'number'
        ? [key, { toDate: () => new Date(value) }]
        : [key, value],
    ),
  );
