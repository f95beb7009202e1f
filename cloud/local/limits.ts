const megabyte = 1024 * 1024;

/**
 * What a client may ask of this server. One thread answers everybody: what keeps it busy for one, all others wait
 * for. So each of these is looked at before anything is worked out.
 */
export const limits = {
  /** Bytes of a request. */
  request: megabyte,
  /** Anybody may ask to be signed in, and what he sent waits until his password is worked out. */
  signIn: 8 * 1024,
  /** As much as one batch of documents may hold; files go another way. */
  batchRequest: 10 * megabyte,
  /** Several waiting batches travel in one request, and their encoding can triple them. */
  streamRequest: 32 * megabyte,
  /** Far above the access rules' limit. */
  upload: 10 * megabyte,
  /** Of all short requests together while they arrive: then the one that has taken longest is cut off. */
  arriving: 256 * megabyte,
  fileName: 1024,
  /** Levels of JSON, twice as deep as the deepest document. `JSON.parse` would take seconds for a million. */
  jsonLevels: 200,

  /** Filters and orders of a query; with those below, as on the hosted cloud. */
  conditions: 100,
  filterLevels: 20,
  /** Kinds of document that one query finds by its "or"s and lists. */
  alternatives: 30,
  valuesOfIn: 30,
  valuesOfNotIn: 10,
  aggregations: 5,

  databaseName: 100,
  /** Documents that one call reads. */
  names: 1000,
  writes: 10_000,
  /** Values that one batch puts into a document's lists or takes out: each is looked for in the whole list. */
  listValues: 100,
  /** Bytes of a document, and its maps and lists within each other. */
  document: megabyte,
  documentLevels: 20,

  /** On a stream: the client itself sends no more at once, and ten requests overtake each other at most. */
  messages: 1000,
  messagesAhead: 10_000,
  /**
   * What strangers, all together, have sent on streams that are open: the lists they follow stay in the memory. As JSON
   * it can take twenty times as much there.
   */
  fromStrangers: 8 * megabyte,
  /** Of these: a stream takes room, too, though nothing is sent on it. */
  emptyStream: 1000,
  /** Characters that wait for a client. It has to fetch some before it may ask for more. */
  unread: 16 * megabyte,
  /** For all clients together: then those go that take nothing, and for whom most is waiting. */
  unreadByAll: 128 * megabyte,

  /** Characters of a person's or an authenticator app's name. Each answer about him has them all. */
  accountName: 100,
  authenticators: 5,

  /** Attempts to sign in that failed, within a period of milliseconds. */
  failures: {
    period: 5 * 60_000,
    /** For one name from one device. */
    byOne: 10,
    fromDevice: 50,
    forName: 200,
    /** Wrong codes in a row; from then on there is a pause after each. */
    codes: 30,
    codePause: 60 * 60_000,
  },
} as const;
