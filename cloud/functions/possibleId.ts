/** Whether a document can have this name. A phone may write anything where another record's id should stand. */
export const isPossibleId = (id: string): boolean =>
  /^[^/]+$/.test(id) && !/^(\.\.?|__.*__)$/s.test(id) && !/\p{Surrogate}/u.test(id) && !isTooLong(id);

export const isTooLong = (text: string) => text.length > 500 && Buffer.byteLength(text) > 1500;
