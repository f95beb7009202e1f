import { sumOf } from '#/kit/text/numbers';
import type { MaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequest } from '#/model/materialRequest';
import { type StockCount, type StockCountLine, stockCount } from '#/model/stockCount';
import { type StockMovementRecord, stockMovement } from '#/model/stockMovement';
import type { UserRecord } from '#/model/user';
import type { Reader } from '#cloud/functions/reader';
import { exactQuantity } from '#cloud/functions/stock/averageCost';
import { custodyKey, type Item, type StockBook } from '#cloud/functions/stock/StockBook';
import { deliveredQuantity, unconfirmedDeliveries } from '#cloud/functions/stock/unconfirmedDeliveries';

/** "" is the depot. */
export const holderOf = ({ konum, tasiyici, ustaUid }: StockCount) =>
  konum === 'arac' ? tasiyici || ustaUid : '';

/** Nobody finds and counts something so soon after he has begun. */
const arrivesTogether = 10_000;
const longestWithoutConnection = 24 * 3_600_000;

/**
 * When somebody stood before the shelf: in a cellar without a connection that is long before the server hears of it.
 * A phone's clock is believed within the count. One that was begun down there began for the server when it arrived,
 * with all that was counted by then.
 */
function countedAt({ telefonAni, sayimAni }: StockCountLine, { baslangic }: StockCount): Date | null {
  if (!telefonAni || !sayimAni || !baslangic) return sayimAni;
  const isLate = +sayimAni - +baslangic < arrivesTogether;
  const earliest = +baslangic - (isLate ? longestWithoutConnection : 0);
  return earliest <= +telefonAni && telefonAni <= sayimAni ? telefonAni : sayimAni;
}

/** What else the quantities of a counted place depend on. */
export interface Since {
  stock: StockBook;
  deliveries: readonly MaterialRequestRecord[];
  movements: readonly StockMovementRecord[];
}

/** Read at once for all lines: there may be thousands, and one after the other would take longer than a call may. */
export async function readSince(
  count: StockCount,
  stock: StockBook,
  business: UserRecord,
  read: Reader,
): Promise<Since> {
  const holder = holderOf(count);
  if (holder) await stock.linesOf(holder);
  return {
    stock,
    deliveries: await unconfirmedDeliveries(holder, business, read),
    movements: await movementsSinceCounted(count, `users/${business.id}`, read),
  };
}

/**
 * What lay there at the moment of counting: what moved since doesn't count against the counter. Material that a
 * technician had taken by then was gone, though it is booked when he confirms it.
 */
export async function expectedQuantity(
  key: string,
  line: StockCountLine,
  count: StockCount,
  { stock, deliveries, movements }: Since,
  root: string,
  read: Reader,
): Promise<number> {
  const holder = holderOf(count);
  const moment = countedAt(line, count);
  const now = holder
    ? ((await stock.linesOf(holder)).get(key)?.miktar ?? 0)
    : ((await stock.card(line.stokId))?.quantity ?? 0);
  const wasTaken = (delivery: MaterialRequestRecord | undefined) =>
    delivery?.teslimTarih != null && moment !== null && delivery.teslimTarih <= moment;
  const moved = await Promise.all(
    movedSince(line, count, movements).map(async (movement) => {
      const { tur, kaynak, miktar } = movement;
      if (tur === 'sarf') return moment && (await wasUsedBefore(moment, movement, root, read)) ? 0 : miktar;
      const path = `${root}/malzemeTalepleri/${kaynak}`;
      const delivery = tur === 'zimmet' && kaynak ? await read.record(materialRequest, path) : undefined;
      return wasTaken(delivery) ? 0 : miktar;
    }),
  );
  const item = await countedItem(key, line, count, stock);
  const taken = sumOf(deliveries.filter(wasTaken), (delivery) => deliveredQuantity(delivery, item));
  return exactQuantity(now - sumOf(moved, (quantity) => quantity) + (holder ? taken : -taken));
}

/** A technician in a cellar may have put it on the wall long before the server hears of it. */
async function wasUsedBefore(
  moment: Date,
  { konum, kaynak, randevuId }: StockMovementRecord,
  root: string,
  read: Reader,
): Promise<boolean> {
  if (konum !== 'arac' || !kaynak) return false;
  const requests = randevuId
    ? await read.records(materialRequest, `${root}/malzemeTalepleri`, (all) =>
        all.where('randevuId', '==', randevuId),
      )
    : [await read.record(materialRequest, `${root}/malzemeTalepleri/${kaynak}`)];
  const uses = requests.flatMap((one) => (one?.tur === 'kullanim' ? one.tarih : one?.kullanimTarihi) ?? []);
  return uses.length > 0 && uses.every((used) => used <= moment);
}

/**
 * What the vehicle holds under the key of a counted line. Pieces without a stock card may lie there without a unit,
 * which a count reads as "adet": booked so, they would be something else.
 */
export async function countedItem(
  key: string,
  line: StockCountLine,
  count: StockCount,
  stock: StockBook,
): Promise<Item> {
  const holder = holderOf(count);
  if (!holder || line.stokId) return line;
  const held: MaterialLine | undefined = (await stock.linesOf(holder)).get(key);
  const withoutUnit = { ...line, birim: '' };
  return held ?? (custodyKey(withoutUnit) === key ? withoutUnit : line);
}

/** In the place that the count is of. */
async function movementsSinceCounted(
  count: StockCount,
  root: string,
  read: Reader,
): Promise<StockMovementRecord[]> {
  const first = firstCounted(count);
  if (!first) return [];
  const later = await read.list(`${root}/stokHareketleri`, (all) => all.where('tarih', '>', first));
  return later
    .filter(({ fields }) => (fields.tasiyici ?? '') === holderOf(count))
    .map(({ id, fields }) => stockMovement.read(id, fields, first));
}

function firstCounted(count: StockCount): Date | undefined {
  const moments = Object.values(count.satirlar).flatMap((line) => countedAt(line, count)?.getTime() ?? []);
  return moments.length > 0 ? new Date(Math.min(...moments)) : undefined;
}

/**
 * What a phone wrote without a connection arrives in the order in which it was done: what the counter himself had
 * moved by the time his count arrives lay there, or was gone, when he counted. Differences of his other counts aren't
 * meant: the server books them when they are approved.
 */
function movedSince(
  line: StockCountLine,
  count: StockCount,
  movements: readonly StockMovementRecord[],
): readonly StockMovementRecord[] {
  const moment = countedAt(line, count);
  const { stokId, sayimAni } = line;
  if (!stokId || !moment || !sayimAni) return [];
  const isBeforeCounting = ({ tur, kaynak, yapan, tarih }: StockMovementRecord) =>
    yapan === count.sayanAd && tarih <= sayimAni && !(tur === 'sayim' && kaynak);
  return movements.filter((one) => one.stokId === stokId && one.tarih > moment && !isBeforeCounting(one));
}

export interface Correction {
  item: Item;
  line: StockCountLine;
  quantity: number;
}

/** What is still to be booked for the differences that a count has found. */
export async function corrections(
  count: StockCount,
  stock: StockBook,
  root: string,
  read: Reader,
): Promise<Correction[]> {
  const found = Object.keys(count.farklar).filter((key) => count.satirlar[key]);
  const movements = await movementsSinceCounted(count, root, read);
  const hasNoCard = found.some((key) => !count.satirlar[key]!.stokId);
  const others = hasNoCard ? await countsBookedSince(count, root, read) : [];
  return Promise.all(
    found.map(async (key) => {
      const line = count.satirlar[key]!;
      return {
        item: await countedItem(key, line, count, stock),
        line,
        quantity: line.stokId
          ? await leftToCorrect(key, line, count, movements, root, read)
          : leftWithoutCard(key, line, count, others),
      };
    }),
  );
}

/**
 * Two counts may have found the same thing missing before either was approved. What an earlier count has corrected
 * meanwhile isn't corrected again, and after a later one nothing is left to correct.
 */
async function leftToCorrect(
  key: string,
  line: StockCountLine,
  count: StockCount,
  movements: readonly StockMovementRecord[],
  root: string,
  read: Reader,
): Promise<number> {
  const moment = countedAt(line, count);
  let left = count.farklar[key]!.fark;
  for (const { tur, kaynak, tarih, miktar } of movedSince(line, count, movements)) {
    if (tur !== 'sayim') continue;
    const other = kaynak ? await read.record(stockCount, `${root}/sayimlar/${kaynak}`) : undefined;
    const otherLine = other?.satirlar[key];
    if (((otherLine && countedAt(otherLine, other)) ?? tarih) > moment!) return 0;
    left -= miktar;
  }
  return exactQuantity(left);
}

/** The same for material without a card, of which no movements are kept: the other counts themselves tell. */
function leftWithoutCard(
  key: string,
  line: StockCountLine,
  count: StockCount,
  others: readonly StockCount[],
): number {
  const moment = countedAt(line, count);
  let left = count.farklar[key]!.fark;
  for (const other of others) {
    const { bitis, farklar, satirlar } = other;
    const otherLine = satirlar[key];
    if (!moment || !bitis || bitis <= moment || !farklar[key] || !otherLine) continue;
    if ((countedAt(otherLine, other) ?? bitis) > moment) return 0;
    left -= farklar[key].fark;
  }
  return exactQuantity(left);
}

async function countsBookedSince(count: StockCount, root: string, read: Reader): Promise<StockCount[]> {
  const first = firstCounted(count);
  if (!first) return [];
  const ended = await read.records(stockCount, `${root}/sayimlar`, (all) => all.where('bitis', '>', first));
  return ended.filter((one) => one.durum === 'tamam' && holderOf(one) === holderOf(count));
}
