import { daysBetween } from '#/kit/text/calendar';
import { sumOf } from '#/kit/text/numbers';
import { cancellation } from '#/model/cancellation';
import type { CollectionRecord } from '#/model/collection';
import { date, dateOrNow, type RecordOf, record, text, texts, truth, typedText, whole } from '#/model/record';
import type { Fields } from '#/model/writes';

export const expenseCategories = ['Malzeme alımı', 'Yakıt', 'Kira', 'Fatura', 'Personel', 'Diğer'] as const;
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
  /** When the money moved, where that was on another day: rent that is paid late or ahead. */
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
});
export type CashDeskOpeningRecord = RecordOf<typeof cashDeskOpening>;
type Opening = Pick<CashDeskOpeningRecord, 'tutar' | 'tarih'> & Partial<CashDeskOpeningRecord>;
export const cashDeskOpeningToMap = (opening: Opening): Fields => ({
  tur: 'acilis',
  ...cashDeskOpening.whole({ telefonAni: null, sayilanlar: [], ...opening }),
});

/** From when on an entry may have followed the count. */
export const startOfDeskBook = ({ tarih, telefonAni }: Opening) =>
  telefonAni && telefonAni < tarih ? telefonAni : tarih;

/** When the money moved. */
export const movedAt = (one: { tarih: Date; odendi?: Date | null }) => one.odendi ?? one.tarih;

/** Those that a clock which is off may have dated later than a count that is made now. */
export const latestEntries = (entries: readonly (CollectionRecord | CashMovementRecord)[], now: Date) =>
  entries.filter((one) => [0, 1].includes(daysBetween(now, movedAt(one)))).map(({ id }) => id);

/**
 * What should lie in the desk: the last count, and everything since. Cash that staff still keep isn't there yet, what is
 * dated ahead neither, and a card charged on a wholesaler's terminal has paid him. Later today isn't ahead: somebody's
 * clock is. What the count was out by is settled with it.
 */
export function expectedCashInHand(
  opening: Opening,
  collections: readonly CollectionRecord[],
  movements: readonly CashMovementRecord[],
  now: Date,
): number {
  const start = startOfDeskBook(opening);
  const counted = new Set(opening.sayilanlar);
  const isSinceCount = (one: CollectionRecord | CashMovementRecord) =>
    !one.iptal && !counted.has(one.id) && movedAt(one) >= start && daysBetween(movedAt(one), now) <= 0;
  const taken = collections.filter(
    (one) => one.zimmetUid === '' && one.tedarikciId === '' && isSinceCount(one),
  );
  const moved = movements.filter((one) => one.kaynak !== 'sayim' && isSinceCount(one));
  return (
    opening.tutar +
    sumOf(taken, (one) => one.tutar) +
    sumOf(moved, (one) => (one.gider ? -one.tutar : one.tutar))
  );
}
