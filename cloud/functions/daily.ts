import type { Cloud } from '#cloud/functions/cloud';

/** Work that is done once a day. A server that was off at its hour does it when it is back. */
export interface Daily {
  name: string;
  /** "04:00", in Turkey. */
  at: string;
  run(cloud: Cloud): Promise<void>;
}
