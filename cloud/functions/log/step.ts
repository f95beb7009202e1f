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

export const withReason = (sentence: string, reason: string) =>
  reason.trim() ? `${sentence}: ${reason.trim()}` : sentence;
