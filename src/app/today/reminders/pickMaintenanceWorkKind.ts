import { toLowerCaseTr } from '#/kit/text/turkish';

/** How this trade calls its maintenance, for the job that records it. `renewing` is work that counts as one. */
export function pickMaintenanceWorkKind(kinds: readonly string[], renewing: readonly string[]): string {
  const counted = new Set(renewing.map(toLowerCaseTr));
  return (
    kinds.find((kind) => toLowerCaseTr(kind).includes('bakım')) ??
    kinds.find((kind) => counted.has(toLowerCaseTr(kind))) ??
    'Bakım'
  );
}
