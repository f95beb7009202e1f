/** The browser keeps no more; the database client tells it as if the server were out of reach. */
export const isRoomMissing = (error: unknown): boolean =>
  /QuotaExceeded|exceeded the quota/.test(String(error));
