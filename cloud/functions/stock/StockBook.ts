import { createHash } from 'node:crypto';
import { formatQuantityWithUnit, roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { foldForSearch } from '#/kit/text/turkish';
import { leastQuantity, type MaterialLine, materialLine, newMaterialLine } from '#/model/materialLine';
import { isMap, whole } from '#/model/record';
import { type StockCardRecord, stockCard, stockCardCostsFromMap, stockCostOf } from '#/model/stockCard';
import { type StockCustodyRecord, stockCustodyFromMap } from '#/model/stockCustody';
import { stockMovement } from '#/model/stockMovement';
import { isTeamVehicleKey, teamVehicle } from '#/model/teamVehicle';
import type { UserRecord } from '#/model/user';
import { type Fields, removed, type Write } from '#/model/writes';
import type { Message } from '#cloud/functions/cloud';
import { depotKeepers, tell } from '#cloud/functions/notify/tell';
import type { Reader } from '#cloud/functions/reader';
import {
  averageAfterReceipt,
  averageWithoutReceipt,
  exactQuantity,
} from '#cloud/functions/stock/averageCost';

export type Item = Pick<MaterialLine, 'ad' | 'birim' | 'stokId'>;

/** Why something moved, and who moved it. */
export interface Cause {
  kind:
    | 'acilis'
    | 'giris'
    | 'alim'
    | 'zimmet'
    | 'iade'
    | 'satis'
    | 'sarf'
    | 'sayim'
    | 'duzeltme'
    | 'aktarma'
    | 'maliyet';
  /** Both halves of a transfer carry the same. */
  source?: string;
  text?: string;
  /** His name. */
  by: string;
  visitId?: string;
}

interface Card {
  record: StockCardRecord;
  quantity: number;
  /** Unrounded. */
  average: number;
  lastPrice: number;
  last?: Fields;
  hasNewAverage?: boolean;
  /** What deliveries cost that are yet to be booked, by their names. */
  receiptPrices: Fields;
  bookedReceipts: string[];
}
interface Holder {
  names: { ustaAd: string; aracAd: string };
  lines: Map<string, MaterialLine>;
  isTouched: boolean;
}

/**
 * Books quantities in the depot and in vehicles within one transaction. Everything is gathered first: several
 * lines may touch one card, and a transaction reads before it writes.
 */
export class StockBook {
  readonly #cards = new Map<string, Card | undefined>();
  readonly #holders = new Map<string, Holder>();
  readonly #movements: Write[] = [];
  readonly #messages: Message[] = [];
  #allHoldersRead = false;
  #moment: number;

  constructor(
    private readonly business: UserRecord,
    private readonly read: Reader,
    private readonly now: Date,
  ) {
    // Movements are named by microseconds. Those of phones fall on whole milliseconds, these between them.
    this.#moment = now.getTime() * 1000;
  }

  /** Into the place above 0, out of it below. Without a holder the place is the depot. */
  async move(item: Item, quantity: number, cause: Cause, holder?: string): Promise<void> {
    if (Math.abs(quantity) <= leastQuantity) return;
    if (holder) return this.#moveAtHolder(item, quantity, cause, holder);
    const card = await this.card(item.stokId);
    if (card) await this.#moveInDepot(card, quantity, cause, unitCost(card));
  }

  /** Goods that were bought, into the depot. The average cost follows; what was `paid` for each needs not be whole. */
  async receive(item: Item, quantity: number, paid: number, cause: Cause): Promise<void> {
    const card = await this.card(item.stokId);
    if (!card || quantity <= leastQuantity) return;
    const price = priceInUnit(card, item, paid);
    await this.#followPrice(card, card.quantity, { quantity, price });
    await this.#moveInDepot(card, quantity, cause, price >= 1 ? price : unitCost(card));
  }

  /** Goods that were taken in by mistake: the average cost forgets what they had cost. */
  async giveBack(item: Item, quantity: number, paid: number, cause: Cause): Promise<void> {
    const card = await this.card(item.stokId);
    if (!card) return;
    const price = priceInUnit(card, item, paid);
    const there = await this.quantityEverywhere(card.record.id);
    card.average = averageWithoutReceipt({ quantity: there, average: card.average }, { quantity, price });
    card.hasNewAverage = true;
    await this.#moveInDepot(card, -quantity, cause, price >= 1 ? price : unitCost(card));
  }

  /** What a phone has changed in the depot itself; `receipt` names a delivery that brought its price. */
  async note(after: StockCardRecord, quantityBefore: number, cause: Cause, receipt: string): Promise<void> {
    const card = await this.card(after.id);
    const quantity = exactQuantity(after.miktar - quantityBefore);
    if (!card || quantity === 0) return;
    const isReceipt = quantity > 0 && (cause.kind === 'acilis' || cause.kind === 'giris');
    const paid = whole.read(card.receiptPrices[receipt] ?? card.lastPrice, this.now, {});
    if (isReceipt) await this.#followPrice(card, quantityBefore, { quantity, price: paid });
    else if (quantity > 0) {
      // Typed into the card of an empty shelf, often with its new price: what lay there before has nothing to say.
      const isAllNew =
        cause.kind === 'sayim' && quantityBefore + (await this.#inVehicles(after.id)) <= leastQuantity;
      if (isAllNew && card.lastPrice >= 1) card.average = 0;
      setFirstAverage(card, card.lastPrice);
    }
    const price = isReceipt && paid >= 1 ? paid : unitCost(card);
    if (Object.hasOwn(card.receiptPrices, receipt)) card.bookedReceipts.push(receipt);
    await this.#write(after, quantity, after.miktar, cause, price);
    this.#tellWhenLow(after, quantityBefore, after.miktar);
  }

  /** Goods that are here already cost more, or less, than was thought; `quantity` of them at most. */
  async correctCost(cardId: string, difference: number, quantity: number, cause: Cause): Promise<void> {
    const card = await this.card(cardId);
    const there = await this.quantityEverywhere(cardId);
    const corrected = Math.min(quantity, there);
    if (!card || corrected <= leastQuantity || Math.abs(difference) < 0.005) return;
    card.average = Math.max(card.average + (difference * corrected) / there, 0);
    card.hasNewAverage = true;
    const worth = { unit: difference, total: difference * corrected };
    await this.#write(card.record, 0, card.quantity, cause, worth);
  }

  /** What is here had cost this in truth. Where nothing is, what was paid last tells the cost until more comes. */
  async setCost(cardId: string, price: number, cause: Cause): Promise<void> {
    const card = await this.card(cardId);
    if (!card) return;
    const there = await this.quantityEverywhere(cardId);
    if (there <= leastQuantity) {
      card.average = 0;
      card.hasNewAverage = true;
      return;
    }
    setFirstAverage(card, price);
    await this.correctCost(cardId, price - card.average, there, cause);
  }

  /** What lies here without an average cost has this one: what is bought later doesn't set its price. */
  async priceWhatIsThere(cardId: string, price: number): Promise<void> {
    const card = await this.card(cardId);
    if (!card) return;
    const isThere = card.quantity > leastQuantity || (await this.#inVehicles(cardId)) > leastQuantity;
    if (isThere) setFirstAverage(card, price);
  }

  /** How much of a card there is in the depot and all vehicles, with what was booked here. */
  async quantityEverywhere(cardId: string): Promise<number> {
    const depot = (await this.card(cardId))?.quantity ?? 0;
    return exactQuantity(depot + (await this.#inVehicles(cardId)));
  }

  async unitCost(cardId: string | null): Promise<number> {
    const card = await this.card(cardId);
    return card ? unitCost(card) : 0;
  }

  async card(id: string | null): Promise<Card | undefined> {
    if (!id) return undefined;
    if (!this.#cards.has(id)) this.#cards.set(id, await this.#readCard(id));
    return this.#cards.get(id);
  }

  /** What lies in a vehicle, by the key of its lines. */
  async linesOf(holder: string): Promise<ReadonlyMap<string, MaterialLine>> {
    return (await this.#holder(holder)).lines;
  }

  outcome(): { writes: Write[]; messages: Message[] } {
    const writes = [...this.#movements];
    for (const [id, card] of this.#cards) {
      if (card?.last) {
        const update = { miktar: card.quantity, sonHareket: card.last };
        writes.push({ path: `${this.#root}/stok/${id}`, update });
      }
      if (card?.bookedReceipts.length) {
        const girisFiyatlari = Object.fromEntries(card.bookedReceipts.map((receipt) => [receipt, removed]));
        writes.push({ path: `${this.#root}/stokMaliyetleri/${id}`, merge: { girisFiyatlari } });
      }
      if (card?.hasNewAverage) {
        const ortalamaMaliyet = roundAwayFromZero(card.average);
        writes.push({ path: `${this.#root}/stokMaliyetleri/${id}`, merge: { ortalamaMaliyet } });
        writes.push({ path: `${this.#root}/ortalamalar/${id}`, set: { tam: card.average } });
      }
    }
    for (const [id, { lines, names, isTouched }] of this.#holders) {
      if (!isTouched) continue;
      const kalemler = Object.fromEntries([...lines].map(([key, line]) => [key, materialLine.write(line)]));
      writes.push({
        path: `${this.#root}/zimmetler/${id}`,
        set: { kalemler, ...names, guncelleme: this.now },
      });
    }
    return { writes, messages: this.#messages };
  }

  get #root() {
    return `users/${this.business.id}`;
  }

  async #moveInDepot(card: Card, quantity: number, cause: Cause, cost: number): Promise<void> {
    const before = card.quantity;
    if (quantity > 0) setFirstAverage(card, card.lastPrice);
    card.quantity = exactQuantity(before + quantity);
    const { kind, source = '', text = '', by } = cause;
    const movement = await this.#write(card.record, quantity, card.quantity, cause, cost);
    card.last = { tur: kind, kaynak: source, aciklama: text, yapan: by, an: this.now, hareket: movement };
    this.#tellWhenLow(card.record, before, card.quantity);
  }

  /** Once, when the minimum is reached. */
  #tellWhenLow({ kritik, ad, birim }: StockCardRecord, before: number, quantity: number): void {
    // A phone's own sum may be a trace above the minimum.
    if (kritik <= 0 || exactQuantity(before) <= kritik || exactQuantity(quantity) > kritik) return;
    const body = joinNonBlankWithDot([ad, `${formatQuantityWithUnit(birim, quantity)} kaldı`]);
    this.#messages.push(...tell(depotKeepers(this.business), 'Stok azaldı', body, 'satinalma'));
  }

  async #moveAtHolder(item: Item, quantity: number, cause: Cause, id: string): Promise<void> {
    const holder = await this.#holder(id);
    const key = custodyKey(item);
    const miktar = exactQuantity((holder.lines.get(key)?.miktar ?? 0) + quantity);
    const card = await this.card(item.stokId);
    // Whoever looks for a product in a vehicle knows it by its card, not as somebody has asked for it.
    const ad = card?.record.ad || item.ad;
    if (Math.abs(miktar) <= leastQuantity) holder.lines.delete(key);
    else holder.lines.set(key, newMaterialLine({ ...item, ad, miktar }));
    holder.isTouched = true;

    if (card) await this.#write(card.record, quantity, miktar, cause, unitCost(card), id);
  }

  async #write(
    { id, ad, birim }: StockCardRecord,
    quantity: number,
    after: number,
    { kind, source = '', text = '', by, visitId = '' }: Cause,
    cost: number | { unit: number; total: number },
    holder?: string,
  ): Promise<string> {
    const worth = typeof cost === 'number' ? { unit: cost, total: quantity * cost } : cost;
    const movement = await this.#newName(id, holder);
    const names = holder ? (await this.#holder(holder)).names : { ustaAd: '', aracAd: '' };
    const { birimMaliyet, tutar, aracAd, ustaUid, ustaAd, ...fields } = stockMovement.whole({
      stokId: id,
      tur: kind,
      miktar: quantity,
      sonra: after,
      tarih: this.now,
      ad,
      birim,
      kaynak: source,
      aciklama: text,
      yapan: by,
      konum: holder ? 'arac' : 'depo',
      ...names,
      ustaUid: holder ?? '',
      randevuId: visitId,
      birimMaliyet: roundAwayFromZero(worth.unit),
      tutar: roundAwayFromZero(worth.total),
    });
    const place = holder && {
      tasiyici: holder,
      ...(isTeamVehicleKey(holder) ? { aracAd } : { ustaUid, ustaAd }),
    };
    this.#movements.push(
      { path: `${this.#root}/stokHareketleri/${movement}`, set: { ...fields, ...place } },
      {
        path: `${this.#root}/stokHareketMaliyetleri/${movement}`,
        set: { stokId: id, tarih: this.now, birimMaliyet, tutar },
      },
    );
    return movement;
  }

  /** Two bookings in one millisecond are possible, so names that are taken are passed over. */
  async #newName(cardId: string, holder: string | undefined): Promise<string> {
    for (;;) {
      const name = `${cardId}_${++this.#moment}${holder ? '_a' : ''}`;
      if (!(await this.read.document(`${this.#root}/stokHareketleri/${name}`))) return name;
    }
  }

  async #followPrice(card: Card, depotBefore: number, received: { quantity: number; price: number }) {
    // All vehicles are read for it: not for each of thousands of new cards, which have no average to weigh.
    const isWeighed = card.average >= 1 && received.price >= 1;
    const quantity = isWeighed ? Math.max(depotBefore, 0) + (await this.#inVehicles(card.record.id)) : 0;
    const average = averageAfterReceipt({ quantity, average: card.average }, received);
    card.hasNewAverage ||= average !== card.average;
    card.average = average;
  }

  async #readCard(id: string): Promise<Card | undefined> {
    const found = await this.read.record(stockCard, `${this.#root}/stok/${id}`);
    if (!found) return undefined;
    const costs = (await this.read.document(`${this.#root}/stokMaliyetleri/${id}`)) ?? {};
    const apart = stockCardCostsFromMap(costs);
    const { ortalamaMaliyet, alisFiyati } = { ...found, ...apart };
    const exact = (await this.read.document(`${this.#root}/ortalamalar/${id}`))?.tam;
    const isExact = typeof exact === 'number' && roundAwayFromZero(exact) === ortalamaMaliyet;
    return {
      record: found,
      quantity: found.miktar,
      average: isExact ? exact : ortalamaMaliyet,
      lastPrice: alisFiyati,
      receiptPrices: isMap(costs.girisFiyatlari) ? costs.girisFiyatlari : {},
      bookedReceipts: [],
    };
  }

  async #inVehicles(cardId: string): Promise<number> {
    if (!this.#allHoldersRead) {
      for (const { id } of await this.read.list(`${this.#root}/zimmetler`)) await this.#holder(id);
      this.#allHoldersRead = true;
    }
    const key = custodyKey({ stokId: cardId, ad: '', birim: '' });
    return sumOf([...this.#holders.values()], ({ lines }) => lines.get(key)?.miktar ?? 0);
  }

  async #holder(id: string): Promise<Holder> {
    let holder = this.#holders.get(id);
    if (!holder) {
      const fields = (await this.read.document(`${this.#root}/zimmetler/${id}`)) ?? {};
      const { kalemler, ustaAd }: StockCustodyRecord = stockCustodyFromMap(id, fields, this.now);
      holder = {
        names: await this.#namesOf(id, ustaAd),
        lines: new Map(Object.entries(kalemler)),
        isTouched: false,
      };
      this.#holders.set(id, holder);
    }
    return holder;
  }

  /** Somebody who has left keeps the name that he had. */
  async #namesOf(holder: string, known: string) {
    if (!isTeamVehicleKey(holder)) return { ustaAd: this.business.ekip[holder]?.ad ?? known, aracAd: '' };
    const path = `${this.#root}/ekipAraclari/${holder.slice('arac_'.length)}`;
    return { ustaAd: '', aracAd: (await this.read.record(teamVehicle, path))?.ad ?? 'Ekip aracı' };
  }
}

/** Goods that were found or came back cost what was paid last, until the next delivery has its say. */
function setFirstAverage(card: Card, price: number): void {
  if (card.average >= 1 || price < 1) return;
  card.average = price;
  card.hasNewAverage = true;
}

/** Bought by the piece, and counted by the metre since: only the card knows what a metre costs. */
const priceInUnit = ({ record, lastPrice }: Card, { birim }: Item, paid: number) =>
  record.birim === birim ? paid : lastPrice;

const unitCost = ({ record, average, lastPrice }: Card) =>
  stockCostOf({ ...record, ortalamaMaliyet: roundAwayFromZero(average), alisFiyati: lastPrice });

/** Material without a card is told by its name and unit. */
export function custodyKey({ stokId, ad, birim }: Item): string {
  if (stokId) return `s_${stokId}`;
  const name = `${foldForSearch(ad.trim())}\n${foldForSearch(birim.trim())}`;
  return `a_${createHash('sha256').update(name).digest('hex').slice(0, 16)}`;
}
