import { BehaviorSubject } from 'rxjs';

/** A list that many pages show. */
export class SharedList<T> extends BehaviorSubject<T> {
  /** A page shows it, so it is asked for before others that still wait for their turn. */
  isWanted?: boolean;
}
