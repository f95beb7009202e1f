/*
 * Gathers what a technician can ask for from his vehicle, the job's requests and the depot, and
 * turns his wish into a material request. Choices are keyed by stock card, so one material appears
 * once however many sources list it. The matching and describing functions work on those choices;
 * the preview and the request are both built from the finished wish.
 */
import { formatQuantityAndUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { searchKey } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import { leastQuantity, type MaterialLine, newMaterialLine } from '#/model/materialLine';
import {
  type MaterialRequestRecord,
  materialRequestLines,
  newMaterialRequest,
} from '#/model/materialRequest';
import { decimal, isMap, text, textOr } from '#/model/record';

/** What the depot has of a stock card. */
export interface DepotStockAmount {
  id: string;
  ad: string;
  birim: string;
  miktar: number;
}

/** Entries without a card or a name are skipped. */
export function parseDepotStockAmounts(kalemler: unknown): DepotStockAmount[] {
  // Anything but an array gives an empty list, and entries that aren't maps are dropped before
  // reading. A missing unit becomes "adet".
  const now = new Date();
  return (Array.isArray(kalemler) ? kalemler : [])
    .filter(isMap)
    .map((entry) => ({
      id: text.read(entry.id, now, entry),
      ad: text.read(entry.ad, now, entry).trim(),
      birim: textOr('adet').read(entry.birim, now, entry),
      miktar: decimal.read(entry.miktar, now, entry),
    }))
    .filter(({ id, ad }) => id !== '' && ad !== '');
}

/** Something that can be asked for, and where it is. */
export interface StockChoice {
  line: MaterialLine;
  /**
   * Null when the line didn't come from the vehicle.
   */
  inVehicle: number | null;
  /**
   * Null when the depot list doesn't have the card, which is not the same as 0: null says nothing,
   * 0 is shown as "depoda yok".
   */
  inDepot: number | null;
}

/** First what the technician knows: his vehicle, then the list of this job, then the shelf. */
export function extraMaterialChoices(
  vehicle: readonly MaterialLine[],
  requests: readonly MaterialRequestRecord[],
  depot: readonly DepotStockAmount[],
): StockChoice[] {
  const depotQuantities = new Map(depot.map(({ id, miktar }) => [id, miktar]));
  const choices = new Map<string, StockChoice>();
  // The first source to bring a card wins and later ones are ignored, so the order of the three
  // loops below is the order of preference. The depot amount is looked up for each choice,
  // wherever its line came from. Lines without a stock id or a name can't be offered.
  const add = (line: MaterialLine, inVehicle: number | null) => {
    if (!line.stokId || !line.ad.trim() || choices.has(line.stokId)) return;
    choices.set(line.stokId, { line, inVehicle, inDepot: depotQuantities.get(line.stokId) ?? null });
  };
  for (const line of vehicle) add(line, line.miktar);
  for (const line of requests.flatMap(materialRequestLines)) add(line, null);
  for (const { id, ...card } of depot) add(newMaterialLine({ ...card, stokId: id }), null);
  return [...choices.values()];
}

/** Shorter names fit too much. */
const fewestLetters = 4;

/**
 * Goes through the choices twice: a name that starts with the key beats an earlier one that merely
 * contains it. Within each pass the order of the choices decides. The length is measured on the
 * search key, not on the typed text.
 */
export function matchStockChoice(name: string, choices: readonly StockChoice[]): StockChoice | undefined {
  const key = searchKey(name);
  if (key.length < fewestLetters) return undefined;
  const keyOf = ({ line }: StockChoice) => searchKey(line.ad);
  return (
    choices.find((choice) => keyOf(choice).startsWith(key)) ??
    choices.find((choice) => keyOf(choice).includes(key))
  );
}

/**
 * A vehicle amount of 0 is left out, but an empty depot is said. Amounts up to leastQuantity count
 * as none, so a tiny remainder isn't offered as stock. With neither known, the text is empty.
 */
export function stockChoiceAvailability({ line, inVehicle, inDepot }: StockChoice): string {
  const unit = line.birim || 'adet';
  return joinNonBlankWithDot([
    inVehicle !== null && inVehicle > 0 ? `aracında ${formatQuantityAndUnit(inVehicle, unit)}` : '',
    inDepot === null
      ? ''
      : inDepot > leastQuantity
        ? `depoda ${formatQuantityAndUnit(inDepot, unit)}`
        : 'depoda yok',
  ]);
}

export const extraMaterialReasons = ['Listede yoktu', 'Yetmedi', 'Bozuk çıktı'] as const;

export interface ExtraMaterial {
  name: string;
  quantity: number;
  unit: string;
  reason: string;
  stockId: string | null;
}

/** As the depot will read it. */
export const extraMaterialPreview = ({ name, quantity, unit, reason }: ExtraMaterial) =>
  joinNonBlankWithDot([`${name.trim()} × ${formatQuantityAndUnit(quantity, unit)}`, reason]);

interface Asking {
  appointment: Pick<AppointmentRecord, 'id' | 'musteriAd'>;
  uid: string;
  name: string;
}

/**
 * The count is a whole number and at least 1, so 2.5 metres give a count of 3, and the exact
 * amount travels in the line. Two "adet" without a card give a count of 2 and no lines.
 */
export function buildExtraMaterialRequest(
  wanted: ExtraMaterial,
  { appointment, uid, name }: Asking,
  now: Date,
) {
  const { quantity, unit, reason, stockId } = wanted;
  const title = wanted.name.trim();
  // Whole pieces without a card are said by title and count alone.
  const isPlain = unit === 'adet' && Number.isInteger(quantity) && !stockId;
  const line = newMaterialLine({ ad: title, miktar: quantity, birim: unit, stokId: stockId });
  return newMaterialRequest(
    {
      tur: 'ek',
      ad: title,
      adet: Math.max(1, Math.ceil(quantity)),
      kalemler: isPlain ? [] : [line],
      neden: reason,
      randevuId: appointment.id,
      musteriAd: appointment.musteriAd,
      ustaUid: uid,
      ustaAd: name,
      tarih: now,
    },
    now,
  );
}
