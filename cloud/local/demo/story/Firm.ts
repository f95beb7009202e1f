import { addDays, atTime, clockOf, isSameDay } from '#/kit/text/calendar';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { activityLogEntry } from '#/model/activityLogEntry';
import { FieldChange, type Fields, type Write } from '#/model/writes';
import { Agenda } from '#cloud/local/demo/story/Agenda';
import { Chance } from '#cloud/local/demo/story/Chance';
import type { Customer } from '#cloud/local/demo/story/customers';
import { Diary } from '#cloud/local/demo/story/Diary';
import { nameOf, type Uid } from '#cloud/local/demo/story/people';
import { Warehouse } from '#cloud/local/demo/story/Warehouse';

const year = 365 * 24 * 3600_000;

interface Logged {
  /** "stok.fiyat": the part before the dot is the kind. */
  olay: string;
  yazi: string;
  by: Uid;
  customer?: Customer | undefined;
}

/**
 * The firm while its two years are lived through. Everything that phones and server would have stored is written
 * into its books, by the same writers where there are any.
 */
export class Firm {
  readonly chance = new Chance(2026);
  readonly #ids = new Chance(1071);
  readonly diary: Diary;
  readonly agenda: Agenda;
  readonly warehouse: Warehouse;
  readonly customers: Customer[] = [];
  /** What should lie in the cash desk, and what staff still keep. */
  cash = 0;
  readonly heldCash = new Map<Uid, number>();
  /** What wholesalers wait for, and technicians for their finished jobs. */
  readonly debts = new Map<string, number>();
  readonly earned = new Map<Uid, number>();
  /** By path below the business. */
  readonly books = new Map<string, Fields>();
  readonly log: Write[] = [];
  readonly #numbers = { teklif: 0, form: 0, teslim: 0, siparis: 0 };

  constructor(
    readonly founded: Date,
    readonly today: Date,
  ) {
    this.diary = new Diary(founded);
    this.agenda = new Agenda(this);
    this.warehouse = new Warehouse(this);
  }

  get now(): Date {
    return this.diary.now;
  }

  newId(): string {
    let id = '';
    while (id.length < 20) id += Math.floor(this.#ids.next() * 36 ** 5).toString(36);
    return id.slice(0, 20);
  }

  /** Numbers are given without gaps, as by the server. */
  nextNumber(kind: 'teklif' | 'form' | 'teslim' | 'siparis'): number {
    this.#numbers[kind]++;
    this.write(`sayaclar/${kind}`, { son: this.#numbers[kind] });
    return this.#numbers[kind];
  }

  write(path: string, fields: Fields): void {
    this.books.set(path, settled(fields, this.now) as Fields);
  }

  /** Named keys of a document that exists. */
  change(path: string, fields: Fields): void {
    const document = this.books.get(path);
    if (!document) throw new Error(`There is no ${path} to change.`);
    for (const [key, value] of Object.entries(fields)) {
      if (value instanceof FieldChange && value.kind === 'removed') delete document[key];
      else document[key] = settled(value, this.now);
    }
  }

  note({ olay, yazi, by, customer }: Logged): void {
    const entry = activityLogEntry.whole({
      tarih: this.now,
      yapanAd: nameOf(by),
      yapanUid: by,
      tur: olay.split('.')[0]!,
      olay,
      yazi,
      musteriAd: customer?.ad ?? '',
      musteriId: customer?.id ?? '',
    });
    this.log.push({ path: `islemGecmisi/${this.newId()}`, set: { isletmeUid: 'patron', ...entry } });
  }

  /** What today costs so much cost less then: prices rise by about a third a year, with a new list every month. */
  priced(amountToday: number): number {
    const months = Math.floor((Math.max(this.today.getTime() - this.now.getTime(), 0) * 12) / year);
    const amount = amountToday * 1.32 ** -(months / 12);
    const step = amount >= 5_000 ? 100 : amount >= 500 ? 10 : 1;
    return roundAwayFromZero(amount / step) * step;
  }

  /** Closed on Sundays; but whoever opens the demo on one finds a working firm. */
  isOpen(day: Date): boolean {
    return clockOf(day).weekday !== 7 || isSameDay(day, this.today);
  }

  /** So many working days from now, at this time; 0 is today, or the next day on which somebody works. */
  workday(days: number, hour: number, minute = 0): Date {
    let day = this.now;
    for (let left = days; left > 0 || !this.isOpen(day); ) {
      day = addDays(day, 1);
      if (this.isOpen(day)) left--;
    }
    return atTime(day, hour, minute);
  }

  /** The day itself, or the next one on which somebody works. */
  workdayOf(day: Date): Date {
    return this.isOpen(day) ? day : this.workdayOf(addDays(day, 1));
  }

  after(minutes: number): Date {
    return new Date(this.now.getTime() + minutes * 60_000);
  }
}

/** Marks of the writers become what the server would have made of them. */
function settled(value: unknown, now: Date): unknown {
  if (value instanceof FieldChange) {
    if (value.kind === 'serverTime') return now;
    throw new Error(`The books can't settle "${value.kind}".`);
  }
  if (Array.isArray(value)) return value.map((entry) => settled(entry, now));
  if (value === null || typeof value !== 'object' || value instanceof Date) return value;
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, settled(entry, now)]));
}
