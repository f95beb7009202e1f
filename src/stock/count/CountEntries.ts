import { formatDecimalTr, roundToThousandths } from '#/kit/text/numbers';
import { typedQuantity, unreadableText } from '#/kit/text/typedQuantity';
import { recountMissing, type StockCount } from '#/model/stockCount';

/** Null when the field is empty: not counted. Undefined for what can't be a quantity. */
function readQuantity(typed: string): number | null | undefined {
  const quantity = typedQuantity(typed);
  return quantity && quantity < 0 ? undefined : quantity;
}

type CountedLines = Pick<StockCount, 'satirlar' | 'yenidenSay'>;

/** What the counter types, line by line, and how much of it has been saved. */
export class CountEntries {
  private readonly typed = new Map<string, string>();
  private readonly saved = new Map<string, number | null>();

  /** As the count holds them now. */
  lines: StockCount['satirlar'];
  private again: readonly string[];

  constructor(
    count: CountedLines,
    /** Gives the failure, should the server refuse. */
    private readonly write: (key: string, counted: number | null) => Promise<unknown>,
  ) {
    this.lines = count.satirlar;
    this.again = count.yenidenSay;
  }

  /** The server empties lines that are to be counted again. What was written there before is forgotten with it. */
  follow({ satirlar, yenidenSay }: CountedLines): void {
    for (const key of yenidenSay) {
      const isEmptied = satirlar[key]?.sayilan === null && this.lines[key]?.sayilan != null;
      if (isEmptied && this.saved.get(key) !== null) {
        this.typed.delete(key);
        this.saved.delete(key);
      }
    }
    this.lines = satirlar;
    this.again = yenidenSay;
  }

  textOf(key: string): string {
    const counted = this.countedOf(key);
    return this.typed.get(key) ?? (counted === null ? '' : formatDecimalTr(counted));
  }

  isUnreadable = (key: string) => readQuantity(this.textOf(key)) === undefined;

  /** Why the count can't end yet. A corrected number that can't be read would count as what it was before. */
  get problem(): string | null {
    const wrong = [...this.typed.keys()].find((key) => key in this.lines && this.isUnreadable(key));
    if (wrong !== undefined) return unreadableText(this.lines[wrong]!.ad, this.textOf(wrong));
    const isLeft = this.again.some((key) => key in this.lines && this.countedOf(key) === null);
    return isLeft ? recountMissing : null;
  }

  type(key: string, text: string): void {
    this.typed.set(key, text);
  }

  /** Writes a line when its quantity has changed since. */
  saveTypedCount(key: string): void {
    const counted = readQuantity(this.textOf(key));
    if (counted === undefined || counted === this.countedOf(key)) return;
    this.saved.set(key, counted);
    void this.write(key, counted).then((failure) => {
      // Leaving the field again then tries again.
      if (failure && this.saved.get(key) === counted) this.saved.delete(key);
    });
  }

  /** Also a field that still has the focus. */
  saveTypedCounts(): void {
    for (const key of this.typed.keys()) if (key in this.lines) this.saveTypedCount(key);
  }

  /** One more of it was read by its bar code. */
  countOneMore(key: string): number {
    const before = readQuantity(this.textOf(key)) ?? this.countedOf(key) ?? 0;
    const counted = roundToThousandths(before + 1);
    this.type(key, formatDecimalTr(counted));
    this.saveTypedCount(key);
    return counted;
  }

  get countedLines(): number {
    return Object.keys(this.lines).filter(this.isCounted).length;
  }

  /** Not while its number is being corrected to something that can't be read. */
  isCounted = (key: string) =>
    this.countedOf(key) !== null && !(this.typed.has(key) && this.isUnreadable(key));

  get hasAny(): boolean {
    return this.countedLines > 0 || [...this.typed.values()].some((text) => text.trim() !== '');
  }

  countedOf(key: string): number | null {
    const saved = this.saved.get(key);
    return saved === undefined ? (this.lines[key]?.sayilan ?? null) : saved;
  }
}
