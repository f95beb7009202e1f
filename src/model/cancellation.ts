import { formatDayMonth } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { date, Field, text } from '#/model/record';
import { type Fields, serverTime } from '#/model/writes';

/** Records of money are never deleted; they are marked with who cancelled them and why. */
export interface CancellationInfo {
  sebep: string;
  eden: string;
  tarih: Date | null;
}

const readCancellationKeys = (document: Fields, now: Date): CancellationInfo => ({
  sebep: text.read(document.iptalSebep, now, document),
  eden: text.read(document.iptalEden, now, document),
  tarih: date.read(document.iptalTarihi, now, document),
});

/**
 * Stands in a record under `iptal`, and gathers the three keys beside it. Null unless cancelled. A save of the
 * record leaves all four alone.
 */
export const cancellation = new Field<CancellationInfo | null>(
  (stored, now, document) => (stored === true ? readCancellationKeys(document, now) : null),
  () => undefined,
);

export const cancellationMarkFields = (reason: string, by: string): Fields => ({
  iptal: true,
  iptalSebep: reason.trim(),
  iptalEden: by,
  iptalTarihi: serverTime,
});

/** "İptal: Müşteri vazgeçti · Ada · 5 Mart" */
export const cancellationLine = ({ sebep, eden, tarih }: CancellationInfo) =>
  joinNonBlankWithDot([`İptal: ${sebep || '-'}`, eden, tarih ? formatDayMonth(tarih) : '']);
