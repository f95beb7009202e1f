/** The refusals of all services, by the words and numbers the clients know. */
export const statusNumbers = {
  CANCELLED: 1,
  UNKNOWN: 2,
  INVALID_ARGUMENT: 3,
  DEADLINE_EXCEEDED: 4,
  NOT_FOUND: 5,
  ALREADY_EXISTS: 6,
  PERMISSION_DENIED: 7,
  RESOURCE_EXHAUSTED: 8,
  FAILED_PRECONDITION: 9,
  ABORTED: 10,
  OUT_OF_RANGE: 11,
  UNIMPLEMENTED: 12,
  INTERNAL: 13,
  UNAVAILABLE: 14,
  DATA_LOSS: 15,
  UNAUTHENTICATED: 16,
} as const;
export type Status = keyof typeof statusNumbers;

const httpCodes: Partial<Record<Status, number>> = {
  INVALID_ARGUMENT: 400,
  FAILED_PRECONDITION: 400,
  OUT_OF_RANGE: 400,
  UNAUTHENTICATED: 401,
  PERMISSION_DENIED: 403,
  NOT_FOUND: 404,
  ALREADY_EXISTS: 409,
  ABORTED: 409,
  RESOURCE_EXHAUSTED: 429,
  CANCELLED: 499,
  UNIMPLEMENTED: 501,
  UNAVAILABLE: 503,
  DEADLINE_EXCEEDED: 504,
};

export class StatusError extends Error {
  constructor(
    readonly status: Status,
    message: string,
    readonly details?: unknown,
  ) {
    super(message);
  }

  get httpCode(): number {
    return httpCodes[this.status] ?? 500;
  }
}

/** A write that only counts for a certain state of its document, such as "it exists". */
export class PreconditionFailure extends StatusError {
  constructor(
    status: Status,
    message: string,
    readonly path: string,
  ) {
    super(status, `${message}: ${path}`);
  }
}
