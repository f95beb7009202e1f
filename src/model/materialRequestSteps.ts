import { clamp } from '#/kit/text/clamp';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { type MaterialLine, materialLines } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isListRequest } from '#/model/materialRequestState';
import type { Fields } from '#/model/writes';

/*
 * What each step of a request changes in its document. The server books stock and vehicles from these keys; the
 * phone never does.
 */

type Request = MaterialRequestRecord;
interface Author {
  uid: string;
  name: string;
}

const lines = (changed: readonly MaterialLine[], ready: boolean) =>
  materialLines.write(changed.map((line) => ({ ...line, hazir: ready })));

export const preparedFields = (request: Request, now: Date): Fields => ({
  durum: 'hazir',
  hazirTarih: now,
  ...(isListRequest(request) && { kalemler: lines(request.kalemler, true) }),
});

/** The list of a cancelled job: should the job come back, it is prepared anew. */
export const backOnShelfFields = (request: Request): Fields => ({
  durum: 'bekliyor',
  kalemler: lines(request.kalemler, false),
});

/** Goods of a sale go to the customer, who isn't asked. */
export const saleHandOverFields = (by: Author, now: Date): Fields => ({
  durum: 'teslim',
  teslimTarih: now,
  teslimEden: by.uid,
  teslimEdenAd: by.name,
});

/** The technician counts and answers; a note about an earlier answer is settled. */
export const handOverFields = (by: Author, now: Date): Fields => ({
  ...saleHandOverFields(by, now),
  ustaOnay: 'bekliyor',
  depoNotu: '',
});

export const deliveryConfirmedFields = (now: Date): Fields => ({
  ustaOnay: 'onaylandi',
  ustaOnayTarihi: now,
});

/** `received` holds every delivered line, in the same order, also those of which nothing came. */
export const deliveryCorrectionFields = (
  received: readonly MaterialLine[],
  note: string,
  now: Date,
): Fields => ({
  ustaOnay: 'duzeltme',
  ustaOnayTarihi: now,
  duzeltme: lines(received, false),
  duzeltmeNotu: note.trim(),
});

export const correctionRefusedFields = (note: string): Fields => ({
  ustaOnay: 'bekliyor',
  depoNotu: note.trim(),
});

/** The delivery becomes what the technician says he received. */
export const correctionAcceptedFields = (request: Request): Fields => ({
  ...correctedLines(request),
  ustaOnay: 'onaylandi',
  depoNotu: '',
});

function correctedLines(request: Request): Fields {
  const { duzeltme, kalemler } = request;
  if (isListRequest(request)) {
    const received = duzeltme.map((line, index) => ({
      ...line,
      stokId: line.stokId ?? kalemler[index]?.stokId ?? null,
      kaynak: '' as const,
    }));
    return { kalemler: lines(received, true) };
  }
  const [first] = duzeltme;
  if (!first) return {};
  const adet = clamp(roundAwayFromZero(first.miktar), 0, 2 ** 20);
  const [asked] = kalemler;
  return asked ? { adet, kalemler: materialLines.write([{ ...asked, miktar: first.miktar }]) } : { adet };
}

interface CountedReturn {
  backToStock: boolean;
  /** Only when something else came than was sent. */
  corrected?: { lines: readonly MaterialLine[]; note: string } | undefined;
}

export const returnReceiptFields = (
  { backToStock, corrected }: CountedReturn,
  by: Author,
  now: Date,
): Fields => ({
  ...saleHandOverFields(by, now),
  stokaGeri: backToStock,
  ...(corrected && {
    kalemler: materialLines.write([...corrected.lines]),
    adet: corrected.lines.length,
    duzeltildi: true,
    ...(corrected.note.trim() && { depoNotu: corrected.note.trim() }),
  }),
});

export const returnRefusalFields = (reason: string, by: string, now: Date): Fields => ({
  durum: 'reddedildi',
  redSebebi: reason.trim(),
  reddedenAd: by,
  redTarihi: now,
});

/** `received` holds what goes into stock, without the damaged goods. */
export const goodsReceiptFields = (
  received: readonly MaterialLine[],
  note: string,
  by: Author,
  now: Date,
): Fields => ({
  ...saleHandOverFields(by, now),
  alinan: materialLines.write([...received]),
  ...(note.trim() && { kabulNotu: note.trim() }),
});

/** Lines of which nothing was used stay: the rest is still in the vehicle. */
export const usedOnJobFields = (used: readonly MaterialLine[], now: Date): Fields => ({
  kullanilan: materialLines.write([...used]),
  kullanimTarihi: now,
});
