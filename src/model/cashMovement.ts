import { daysBetween } from '#/kit/text/calendar';
import { sumOf } from '#/kit/text/numbers';
import { cancellation } from '#/model/cancellation';
import type { CollectionRecord } from '#/model/collection';
import {
  date,
  dateOrNow,
  type RecordOf,
  record,
  text,
  texts,
  truth,
  typedText,
  whole,
  wholeOrNull,
} from '#/model/record';
import type { Fields } from '#/model/writes';

/** Money that leaves the desk and costs the firm nothing: what its owner takes, or a loan that is given back. */
export const notACost = 'Kârdan düşmeyen';
export const expenseCategories = [
  'Malzeme alımı',
  'Yakıt',
  'Kira',
  'Fatura',
  'Personel',
  'Diğer',
  notACost,
] as const;
export const incomeCategories = ['Diğer gelir', 'Ürün satışı'] as const;
export const wholesalerPaymentCategory = 'Toptancı ödemesi';

const written = {
  gider: truth,
  /** Always above 0; `gider` tells the direction. */
  tutar: whole,
  kategori: text,
  aciklama: typedText,
  /** The day to whose month it belongs. */
  tarih: dateOrNow,
  /** When the desk has learned of it, where that was on another day: rent paid late or ahead, a bill written late. */
  odendi: date.leftOutWhenEmpty,
  /** What it came from, and that record's id; "" when somebody typed it. */
  kaynak: text,
  kaynakId: text,
};

/** Money in or out of the desk that isn't a customer's payment. Never deleted, only marked as cancelled. */
export const cashMovement = record({ ...written, giren: text, iptal: cancellation });
export type CashMovementRecord = RecordOf<typeof cashMovement>;

const newMovement = record(written);
type WrittenMovement = Omit<RecordOf<typeof newMovement>, 'id'>;
export type NewCashMovement = Omit<WrittenMovement, 'odendi'> & Partial<WrittenMovement>;

export function cashMovementToMap(movement: NewCashMovement): Fields {
  const { kaynak, kaynakId, ...typed } = newMovement.whole({ odendi: null, ...movement });
  return kaynak ? { ...typed, kaynak, kaynakId } : typed;
}

/**
 * `odendi` of money that is written with an earlier day: it belongs to that day's month, but changes the desk only now,
 * since a count made in between didn't know of it.
 */
export const writtenLate = (day: Date, now: Date) => (daysBetween(now, day) > 0 ? now : null);

/** "3 Aralık günü yazıldı": a bill that turned up later may have been paid long before. */
export const lateEntryText = ({ odendi, kaynak }: CashMovementRecord, format: (day: Date) => string) =>
  odendi ? `${format(odendi)} günü ${kaynak === 'tekrar' ? 'ödendi' : 'yazıldı'}` : '';

const sourceLabels: Record<string, string> = {
  maas: 'maaş ödemesi',
  prim: 'prim ödemesi',
  usta: 'hak ediş ödemesi',
  personel: 'personel carisinden',
  nakitTeslimi: 'nakit teslimi',
  sayim: 'kasa sayım farkı',
  tekrar: 'her ay ödenen',
  iade: 'müşteriye iade',
  iadeSatis: 'müşteriye iade',
};

export const cashSourceLabel = ({ kaynak, gider, kategori }: CashMovementRecord) =>
  sourceLabels[kaynak] ??
  (gider && kategori === wholesalerPaymentCategory ? "Toptancılar'dan" : 'elle girildi');

/** The desk's money as it was last counted. */
export const cashDeskOpening = record({
  tutar: whole,
  tarih: dateOrNow,
  /** By the clock of the computer on which it was counted, where `tarih` is the server's. */
  telefonAni: date.leftOutWhenEmpty,
  /** The latest entries that the count holds, whatever clock dated them. */
  sayilanlar: texts.leftOutWhenEmpty,
  /** What should have lain there. Null when the desk was only opened. */
  beklenen: wholeOrNull,
});
export type CashDeskOpeningRecord = RecordOf<typeof cashDeskOpening>;
type Opening = Pick<CashDeskOpeningRecord, 'tutar' | 'tarih'> & Partial<CashDeskOpeningRecord>;
export const cashDeskOpeningToMap = (opening: Opening): Fields => ({
  tur: 'acilis',
  ...cashDeskOpening.whole({ telefonAni: null, sayilanlar: [], beklenen: null, ...opening }),
});

/** From when on an entry may have followed the count. */
export const startOfDeskBook = ({ tarih, telefonAni }: Opening) =>
  telefonAni && telefonAni < tarih ? telefonAni : tarih;

/** When it moved the desk's money. */
export const movedAt = (one: { tarih: Date; odendi?: Date | null }) => one.odendi ?? one.tarih;

/** Those that a clock which is off may have dated later than a count that is made now. */
export const latestEntries = (entries: readonly (CollectionRecord | CashMovementRecord)[], now: Date) =>
  entries.filter((one) => [0, 1].includes(daysBetween(now, movedAt(one)))).map(({ id }) => id);

/**
 * What should lie in the desk: the last count, and everything since; what that count held and was cancelled after it
 * goes back. Cash that staff still keep isn't there yet, what is dated ahead neither, and a card charged on a
 * wholesaler's terminal has paid him. Later today isn't ahead: somebody's clock is. What the count was out by is
 * settled with it.
 */
export function expectedCashInHand(
  opening: Opening,
  collections: readonly CollectionRecord[],
  movements: readonly CashMovementRecord[],
  now: Date,
): number {
  const start = startOfDeskBook(opening);
  const counted = new Set(opening.sayilanlar);
  // Whoever has just opened the desk goes on to write and mend older entries: the money that he named knows of them.
  const wasCounted = typeof opening.beklenen === 'number';
  /** 1 when it has come since the count, −1 when it has turned out not to be there. */
  function change({ id, iptal }: CollectionRecord | CashMovementRecord, moved: Date): number {
    if (counted.has(id) || moved < start)
      return wasCounted && iptal?.tarih && iptal.tarih >= opening.tarih ? -1 : 0;
    return iptal || daysBetween(moved, now) > 0 ? 0 : 1;
  }
  const dayOf = (one: CashMovementRecord) =>
    wasCounted || one.kaynak === 'tekrar' || movedAt(one) < one.tarih ? movedAt(one) : one.tarih;
  const taken = collections.filter((one) => one.zimmetUid === '' && one.tedarikciId === '');
  const moved = movements.filter((one) => one.kaynak !== 'sayim');
  return (
    opening.tutar +
    sumOf(taken, (one) => change(one, one.tarih) * one.tutar) +
    sumOf(moved, (one) => change(one, dayOf(one)) * (one.gider ? -one.tutar : one.tutar))
  );
}
