import { roundAwayFromZero } from '#/kit/text/numbers';
import { leastQuantity, type MaterialLine, materialLine, newMaterialLine } from '#/model/materialLine';
import { stockCard, stockCardToMapForWrite } from '#/model/stockCard';
import { type StockCustodyRecord, stockCustodyFromMap } from '#/model/stockCustody';
import { stockMovement } from '#/model/stockMovement';
import { averageAfterReceipt, exactQuantity } from '#cloud/functions/stock/averageCost';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { type Good, goods } from '#cloud/local/demo/story/goods';
import { nameOf, teamVan, type Uid } from '#cloud/local/demo/story/people';

interface Booking {
  card: string;
  /** Into the place above 0, out of it below. */
  quantity: number;
  kind: 'acilis' | 'alim' | 'giris' | 'zimmet' | 'iade' | 'sarf' | 'satis' | 'sayim' | 'aktarma' | 'duzeltme';
  by: Uid;
  /** Whose vehicle; the depot without it. */
  holder?: string;
  source?: string;
  text?: string;
  visitId?: string;
  /** Of a receipt, for one piece. */
  price?: number;
}

interface Card extends Good {
  quantity: number;
  /** The average cost, unrounded. */
  average: number;
  lastPrice: number;
  lastMove: { tur: string; kaynak: string; aciklama: string; yapan: string; an: Date };
}

/** Depot and vehicles. Every change of a quantity is a movement, so the sum of the movements is what is there. */
export class Warehouse {
  readonly #cards = new Map<string, Card>();
  readonly #vehicles = new Map<string, Map<string, MaterialLine>>();
  readonly #reserved = new Map<string, ReadonlyMap<string, number>>();
  /** By card: ordered, not yet here. */
  readonly ordered = new Map<string, number>();
  #lastMovement = 0;

  constructor(private readonly firm: Firm) {}

  open(): void {
    const { now } = this.firm;
    for (const good of goods) {
      const lastMove = { tur: 'acilis', kaynak: '', aciklama: '', yapan: nameOf('depo'), an: now };
      this.#cards.set(good.id, { ...good, quantity: 0, average: 0, lastPrice: 0, lastMove });
      const price = this.firm.priced(good.alis);
      this.book({ card: good.id, quantity: good.kritik * 3, kind: 'acilis', by: 'depo', price });
    }
  }

  card(id: string): Readonly<Card> {
    return this.#cards.get(id)!;
  }

  unitCost(id: string): number {
    return roundAwayFromZero(this.card(id).average);
  }

  reserved(id: string): number {
    return exactQuantity(
      [...this.#reserved.values()].reduce((total, list) => total + (list.get(id) ?? 0), 0),
    );
  }

  free(id: string): number {
    return exactQuantity(this.card(id).quantity - this.reserved(id));
  }

  reserve(requestId: string, lines: readonly MaterialLine[]): void {
    this.#reserved.set(requestId, new Map(lines.map((line) => [line.stokId!, line.miktar])));
  }

  release(requestId: string): void {
    this.#reserved.delete(requestId);
  }

  custody(holder: string): StockCustodyRecord {
    return stockCustodyFromMap(
      holder,
      { kalemler: Object.fromEntries(this.#vehicles.get(holder) ?? []) },
      this.firm.now,
    );
  }

  /** From the depot into a vehicle, or back. */
  transfer(
    kind: 'zimmet' | 'iade',
    holder: string,
    lines: readonly MaterialLine[],
    rest: Omit<Booking, 'card' | 'quantity' | 'kind' | 'holder'>,
  ): void {
    for (const { stokId, miktar } of lines) {
      const intoVehicle = kind === 'zimmet' ? miktar : -miktar;
      this.book({ ...rest, kind, card: stokId!, quantity: -intoVehicle });
      this.book({ ...rest, kind, card: stokId!, quantity: intoVehicle, holder });
    }
  }

  book(booking: Booking): void {
    const { quantity, kind, by, holder, source = '', text = '', visitId = '', price } = booking;
    const card = this.#cards.get(booking.card)!;
    const cost = price ?? card.average;
    if (price) {
      const there = { quantity: this.#everywhere(card), average: card.average };
      card.average = averageAfterReceipt(there, { quantity, price });
      card.lastPrice = price;
    }
    const after = holder
      ? this.#bookVehicle(card, holder, quantity)
      : exactQuantity(card.quantity + quantity);
    const { id, ad, birim } = card;
    if (!holder) {
      card.quantity = after;
      card.lastMove = { tur: kind, kaynak: source, aciklama: text, yapan: nameOf(by), an: this.firm.now };
    }

    // Its name is the moment in microseconds: two at once are a microsecond apart.
    this.#lastMovement = Math.max(this.firm.now.getTime() * 1000, this.#lastMovement + 1);
    const movement = `${id}_${this.#lastMovement}${holder ? '_a' : ''}`;
    const { birimMaliyet, tutar, ustaUid, ustaAd, aracAd, ...place } = stockMovement.whole({
      stokId: id,
      tur: kind,
      miktar: quantity,
      sonra: after,
      tarih: this.firm.now,
      ad,
      birim,
      kaynak: source,
      aciklama: text,
      yapan: nameOf(by),
      konum: holder ? 'arac' : 'depo',
      ...vehicleName(holder),
      randevuId: visitId,
      birimMaliyet: 0,
      tutar: 0,
    });
    const vehicle = holder && { tasiyici: holder, ...(aracAd ? { aracAd } : { ustaUid, ustaAd }) };
    this.firm.write(`stokHareketleri/${movement}`, { ...place, ...vehicle });
    this.firm.write(`stokHareketMaliyetleri/${movement}`, {
      stokId: id,
      tarih: this.firm.now,
      birimMaliyet: roundAwayFromZero(cost),
      tutar: roundAwayFromZero(quantity * cost),
    });
  }

  #everywhere({ id, quantity }: Card): number {
    const inVehicles = [...this.#vehicles.values()].map((lines) => lines.get(`s_${id}`)?.miktar ?? 0);
    return inVehicles.reduce((total, one) => total + one, quantity);
  }

  #bookVehicle({ id, ad, birim }: Card, holder: string, quantity: number): number {
    const lines = this.#vehicles.get(holder) ?? new Map<string, MaterialLine>();
    this.#vehicles.set(holder, lines);
    const miktar = exactQuantity((lines.get(`s_${id}`)?.miktar ?? 0) + quantity);
    if (Math.abs(miktar) <= leastQuantity) lines.delete(`s_${id}`);
    else lines.set(`s_${id}`, newMaterialLine({ ad, miktar, birim, stokId: id }));
    return miktar;
  }

  /** Cards and vehicles as they stand at the end. */
  close(): void {
    const { firm } = this;
    const empty = stockCard.read('', {}, firm.now);
    for (const card of this.#cards.values()) {
      const { id, ad, birim, kritik, kategori, tedarikci, marka = '', kartTuru = 'ticari' as const } = card;
      const kept = { ...empty, ad, birim, kritik, kategori, marka, kartTuru, miktar: card.quantity };
      const map = stockCardToMapForWrite(
        { ...kept, kod: id.toUpperCase(), tedarikciId: tedarikci, hedefMiktar: kritik * 3 },
        true,
      );
      firm.write(`stok/${id}`, { ...map, rezerve: this.reserved(id), sonHareket: card.lastMove });
      firm.write(`stokFiyatlari/${id}`, { satisFiyati: card.satis });
      firm.write(`stokMaliyetleri/${id}`, {
        alisFiyati: card.lastPrice,
        ortalamaMaliyet: roundAwayFromZero(card.average),
      });
      firm.write(`ortalamalar/${id}`, { tam: card.average });
    }
    for (const [holder, lines] of this.#vehicles) {
      const { ustaAd = '', aracAd = '' } = vehicleName(holder);
      const kalemler = Object.fromEntries(
        [...lines].map(([key, line]) => [key, materialLine.write(line) as object]),
      );
      firm.write(`zimmetler/${holder}`, { kalemler, ustaAd, aracAd, guncelleme: firm.now });
    }
  }
}

function vehicleName(holder: string | undefined) {
  if (!holder) return { aracAd: '', ustaUid: '', ustaAd: '' };
  return holder === `arac_${teamVan.id}`
    ? { aracAd: teamVan.ad, ustaUid: '', ustaAd: '' }
    : { aracAd: '', ustaUid: holder, ustaAd: nameOf(holder as Uid) };
}
