import { daysBetween, isSameDay } from '#/kit/text/calendar';
import { formatDayMonth } from '#/kit/text/dates';
import { sumOf } from '#/kit/text/numbers';
import { compareByDateDescending } from '#/kit/text/order';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import { toLowerCaseTr, toUpperTr } from '#/kit/text/turkish';
import { cancellationLine } from '#/model/cancellation';
import { type CashMovementRecord, cashSourceLabel } from '#/model/cashMovement';
import type { CollectionRecord } from '#/model/collection';

/** A customer's payment, or money that came in or went out otherwise. */
export type LedgerEntry = { tarih: Date } & (
  | { collection: CollectionRecord; movement?: undefined }
  | { collection?: undefined; movement: CashMovementRecord }
);

interface LedgerDay {
  day: Date;
  entries: LedgerEntry[];
}

/** Newest first. Cancelled money stays in sight. */
export function groupLedgerRowsByDay(
  collections: readonly CollectionRecord[],
  movements: readonly CashMovementRecord[],
): LedgerDay[] {
  const entries: LedgerEntry[] = [
    ...collections.map((collection) => ({ tarih: collection.tarih, collection })),
    ...movements.map((movement) => ({ tarih: movement.tarih, movement })),
  ];
  const days: LedgerDay[] = [];
  for (const entry of entries.sort(compareByDateDescending)) {
    const last = days.at(-1);
    if (last && isSameDay(last.day, entry.tarih)) last.entries.push(entry);
    else days.push({ day: entry.tarih, entries: [entry] });
  }
  return days;
}

export const ledgerDayLabel = (day: Date, now: Date) =>
  daysBetween(day, now) === 0 ? `Bugün · ${formatDayMonth(day)}` : formatDayMonth(day);

const sum = (found: readonly { tutar: number }[]) => sumOf(found, ({ tutar }) => tutar);

/** What customers paid in cash counts when staff hand it over: as an entry of its own. */
export function ledgerFigures(
  collections: readonly CollectionRecord[],
  movements: readonly CashMovementRecord[],
) {
  const valid = movements.filter(({ iptal }) => !iptal);
  const handedOver = valid.filter(({ kaynak }) => kaynak === 'nakitTeslimi');
  const collected =
    sum(collections.filter(({ iptal, zimmetUid }) => !iptal && zimmetUid === '')) + sum(handedOver);
  const typedIncome = sum(valid.filter(({ gider, kaynak }) => !gider && kaynak !== 'nakitTeslimi'));
  const expense = sum(valid.filter(({ gider }) => gider));
  return {
    collected,
    /** A part of that: cards charged on a wholesaler's terminal. */
    paidWholesalers: sum(collections.filter(({ iptal, tedarikciId }) => !iptal && tedarikciId !== '')),
    typedIncome,
    income: collected + typedIncome,
    expense,
    net: collected + typedIncome - expense,
  };
}

/** Why the desk has less than the net says. */
export const paidWholesalersText = (amount: string) =>
  `${amount} toptancının POS'una çekildi: Net'te var, kasaya girmedi; borçtan düştü.`;

export function collectionRowTexts(one: CollectionRecord) {
  const lines = [joinNonBlankWithDot([one.yontem.trim(), one.teklifId ? 'satış ödemesi' : 'iş ödemesi'])];
  if (one.iptal) {
    const { sebep, eden, tarih } = one.iptal;
    const day = tarih ? formatDayMonth(tarih) : '';
    lines.push(joinNonBlankWithDot([`İptal edildi: ${sebep.trim() || '-'}`, eden.trim(), day]));
  } else if (one.zimmetUid) lines.push('Satışçı aldı; kasaya teslimle girer');
  const [initial = '₺'] = one.musteriAd.trim();
  return { badge: toUpperTr(initial), title: one.musteriAd || 'Tahsilat', subtitle: lines.join('\n') };
}

export function movementRowTexts(one: CashMovementRecord) {
  const title = one.aciklama || one.kategori;
  const source = cashSourceLabel(one);
  const category = one.kategori.trim();
  const saysMore = category !== title.trim() && toLowerCaseTr(category) !== source;
  const paidOn = one.odendi ? `${formatDayMonth(one.odendi)} günü ödendi` : '';
  const lines = [
    joinNonBlankWithDot([
      one.gider ? 'Gider' : 'Gelir',
      saysMore ? category : '',
      source,
      paidOn,
      one.giren.trim(),
    ]),
    one.iptal ? cancellationLine(one.iptal) : '',
  ];
  return { badge: one.gider ? '−' : '+', title, subtitle: lines.filter(isNotBlank).join('\n') };
}
