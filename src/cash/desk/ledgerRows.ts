import { daysBetween, isSameDay } from '#/kit/text/calendar';
import { formatDayMonth } from '#/kit/text/dates';
import { compareByDateDescending } from '#/kit/text/order';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import { toLowerCaseTr, toUpperTr } from '#/kit/text/turkish';
import { cancellationLine } from '#/model/cancellation';
import { type CashMovementRecord, cashSourceLabel, lateEntryText } from '#/model/cashMovement';
import { type CollectionRecord, isCashMethod } from '#/model/collection';
import type { UserRecord } from '#/model/user';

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

export function collectionRowTexts(one: CollectionRecord, business: UserRecord) {
  const lines = [
    joinNonBlankWithDot([
      one.yontem.trim(),
      one.teklifId ? 'satış ödemesi' : 'iş ödemesi',
      isCashOfEmployee(one, business) ? `${one.alan} aldı` : '',
    ]),
  ];
  if (one.iptal) {
    const { sebep, eden, tarih } = one.iptal;
    const day = tarih ? formatDayMonth(tarih) : '';
    lines.push(joinNonBlankWithDot([`İptal edildi: ${sebep.trim() || '-'}`, eden.trim(), day]));
  } else if (one.zimmetUid) lines.push('Satışçı aldı; kasaya teslimle girer');
  const [initial = '₺'] = one.musteriAd.trim();
  return { badge: toUpperTr(initial), title: one.musteriAd || 'Tahsilat', subtitle: lines.join('\n') };
}

/** His pocket is where cash is looked for that the desk lacks. What a seller keeps has a line of its own. */
const isCashOfEmployee = ({ alan, yontem, zimmetUid }: CollectionRecord, { ekip }: UserRecord) =>
  isCashMethod(yontem) && zimmetUid === '' && Object.values(ekip).some(({ ad }) => ad === alan);

export function movementRowTexts(one: CashMovementRecord) {
  const title = one.aciklama || one.kategori;
  const source = cashSourceLabel(one);
  const category = one.kategori.trim();
  const saysMore = category !== title.trim() && toLowerCaseTr(category) !== source;
  const lines = [
    joinNonBlankWithDot([
      one.gider ? 'Gider' : 'Gelir',
      saysMore ? category : '',
      source,
      lateEntryText(one, formatDayMonth),
      one.giren.trim(),
    ]),
    one.iptal ? cancellationLine(one.iptal) : '',
  ];
  return { badge: one.gider ? '−' : '+', title, subtitle: lines.filter(isNotBlank).join('\n') };
}
