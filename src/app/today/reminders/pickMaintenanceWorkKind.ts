import { isWorkOfKind } from '#/kit/text/phrases';
import { foldForSearch } from '#/kit/text/turkish';

/** How this trade calls its maintenance, for the job that records it. `renewing` is work that counts as one. */
export const pickMaintenanceWorkKind = (kinds: readonly string[], renewing: readonly string[]): string =>
  kinds.find((kind) => foldForSearch(kind).includes('bakim')) ??
  kinds.find((kind) => isWorkOfKind(kind, renewing)) ??
  'Bakım';
