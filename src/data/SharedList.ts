import { BehaviorSubject } from 'rxjs';

/** A list that many pages show. */
export class SharedList<T> extends BehaviorSubject<T> {
  /** A page shows it, so it is asked for before others that still wait for their turn. */
  isWanted?: boolean;
  /** Only summed up. The home can say that nothing waits before this list has come. */
  isOnlyAddedUp?: boolean;
  /** An empty list says nothing before it was read. */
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
