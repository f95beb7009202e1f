import { BehaviorSubject } from 'rxjs';

/**
 * A list that many pages show. For seconds after the start its `value` may be missing or empty: that does for what is
 * drawn, which follows it (`useLive`). What a button asks, decides or writes waits for it: `await soon(list)`.
 */
export class SharedList<T> extends BehaviorSubject<T> {
  /** A page shows it, so it is asked for before others that still wait for their turn. */
  isWanted?: boolean;
  /** Only summed up. The home can say that nothing waits before this list has come. */
  isOnlyAddedUp?: boolean;
  /** An empty list says nothing before it was read. Of one that the person doesn't get, it says all. */
  hasArrived = false;

  constructor(
    value: T,
    /** It grows with the business, to hundreds and thousands of records. */
    readonly isLong = false,
  ) {
    super(value);
  }

  override next(value: T): void {
    this.hasArrived = true;
    super.next(value);
  }
}
