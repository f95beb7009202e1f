import { leastQuantity, type MaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import { isSupply } from '#/model/materialRequestState';
import { exactQuantity } from '#cloud/functions/stock/averageCost';
import { type Cause, custodyKey, type Item } from '#cloud/functions/stock/StockBook';

/** Something that a request has moved: into the place above 0, out of it below. */
export interface Booked {
  /** Whose vehicle; "" is the depot. */
  yer: string;
  tur: Cause['kind'];
  stokId: string | null;
  ad: string;
  birim: string;
  miktar: number;
}

/** Delivered, and confirmed by the technician or by nobody being there to ask. */
export function isConfirmedSupply(request: MaterialRequestRecord): boolean {
  const { durum, ustaOnay, ustaUid, tasiyici } = request;
  if (!isSupply(request) || durum !== 'teslim') return false;
  const nobodyToAsk = !ustaUid && !tasiyici;
  return nobodyToAsk || ustaOnay === 'onaylandi' || ustaOnay === '';
}

/** What stock and vehicles owe to a request as it stands. `holder` is "" when the material has no vehicle. */
export function expectedBookings(
  request: MaterialRequestRecord,
  holder: string,
  isBusiness: boolean,
): Booked[] {
  const { tur, ustaUid, stokaGeri, kalemler, alinan } = request;
  const lines = materialRequestLines(request);
  const depot = (kind: Cause['kind'], sign: 1 | -1, moved = lines) =>
    booked(
      '',
      kind,
      sign,
      moved.filter((line) => line.stokId),
    );
  if (request.durum !== 'teslim') return [];
  // Handed over in the books only after the job was done: its technician is asked no more what he used of it.
  const used = request.kullanilan ?? (request.randevuBitti ? lines : []);

  switch (tur) {
    case 'liste':
    case 'ek':
      if (!isConfirmedSupply(request)) return [];
      if (!holder) return depot('sarf', -1);
      return [
        ...depot('zimmet', -1),
        ...booked(holder, 'zimmet', 1, lines),
        ...booked(holder, 'sarf', -1, used),
      ];
    case 'kullanim':
      return booked(holder, 'sarf', -1, lines);
    case 'aktarma':
      return [...booked(ustaUid, 'aktarma', -1, lines), ...booked(holder, 'aktarma', 1, lines)];
    case 'iade':
      return stokaGeri
        ? [...depot('iade', 1), ...booked(holder, 'iade', -1, lines)]
        : booked(holder, 'duzeltme', -1, lines);
    case 'kabul':
      return depot('alim', 1, alinan ?? (isBusiness ? [] : kalemler));
    case 'satis':
      return depot('satis', -1);
  }
}

/** More than any shelf holds: an endless number would stay in the stock for ever. */
const mostQuantity = 1e9;

/** A quantity below zero would make material out of nothing. */
const booked = (yer: string, tur: Cause['kind'], sign: 1 | -1, lines: readonly MaterialLine[]): Booked[] =>
  lines
    .filter((line) => line.miktar > 0)
    .map(({ stokId, ad, birim, miktar }) => {
      return { yer, tur, stokId, ad, birim, miktar: sign * Math.min(miktar, mostQuantity) };
    });

/** What is still to be booked, so that nothing is booked twice and a correction moves only its difference. */
export function missingBookings(expected: readonly Booked[], done: readonly Booked[]): Booked[] {
  const open = new Map<string, Booked>();
  const add = (one: Booked, quantity: number) => {
    const key = [one.yer, one.tur, custodyKey(one satisfies Item)].join('|');
    const sum = exactQuantity((open.get(key)?.miktar ?? 0) + quantity);
    open.set(key, { ...one, miktar: sum });
  };
  for (const one of expected) add(one, one.miktar);
  for (const one of done) add(one, -one.miktar);
  return [...open.values()].filter((one) => Math.abs(one.miktar) > leastQuantity);
}

/** For a request that was deleted with its job: each place gets back what it gave, in one movement. */
export const takenBack = (done: readonly Booked[]): Booked[] =>
  missingBookings(
    [],
    done.map((one) => ({ ...one, tur: 'iade' })),
  );
