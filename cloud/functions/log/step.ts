/** One line of the activity log, before it is known who did it. */
export interface Step {
  /** "teklif.onay": what stands before the point is the kind by which the log is filtered. */
  olay: string;
  /** The kind, where the event's name has another word before its point. */
  tur?: string;
  yazi: string;
  musteriId?: string;
  musteriAd?: string;
}

/** A record as it was and as it is. The first is missing for a new one. */
export interface Change<R> {
  before: R | undefined;
  after: R;
}

/** The new value of a key that changed; undefined while it is the same, and for a new record. */
export const turnedInto = <R, K extends keyof R>({ before, after }: Change<R>, key: K): R[K] | undefined =>
  before && before[key] !== after[key] ? after[key] : undefined;

export const withReason = (sentence: string, reason: string) =>
  reason.trim() ? `${sentence}: ${reason.trim()}` : sentence;
