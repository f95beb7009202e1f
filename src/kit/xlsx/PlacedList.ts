import { brokenFile } from '#/kit/xlsx/ImportFileError';

/**
 * Rows or cells that may say where they stand. What is empty behind the last content takes no room: a sheet that was
 * coloured to its very end has a million rows.
 */
export class PlacedList<T> {
  readonly items: T[] = [];
  private length = 0;
  private next = 0;

  /** `most` is the format's own limit: a tiny file may name a row far beyond it. */
  constructor(
    private readonly empty: T,
    private readonly most: number,
  ) {}

  put(item: T, index = this.next): void {
    if (index >= this.most) throw brokenFile();
    const place = Math.max(index, this.length);
    this.next = index + 1;
    this.length = place + 1;
    if (item === this.empty) return;
    while (this.items.length < place) this.items.push(this.empty);
    this.items.push(item);
  }
}
