import type { IncomingMessage } from 'node:http';
import { limits } from '#cloud/local/limits';

/** Bytes of each request that is still on its way. The one that began first stands first. */
const sizes = new Map<IncomingMessage, number>();
let together = 0;

/** Anybody can begin requests that he never ends. When they fill the room for all, the oldest is cut off. */
export function arrives(request: IncomingMessage, bytes: number): void {
  sizes.set(request, (sizes.get(request) ?? 0) + bytes);
  together += bytes;
  for (const oldest of sizes.keys()) {
    if (together <= limits.arriving) return;
    hasArrived(oldest);
    oldest.destroy();
  }
}

export function hasArrived(request: IncomingMessage): void {
  together -= sizes.get(request) ?? 0;
  sizes.delete(request);
}
