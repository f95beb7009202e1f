const technical = [
  /(^|[^\p{L}\p{N}_])(the|is|are|not|of|to|and|for|with|from|cannot|can't|could|failed|error|exception|invalid|undefined|null|subtype|response|request|internal|unknown|permission|denied|missing|timeout|unavailable)(?![\p{L}\p{N}_])/iu,
  /[{}<>]|=>/,
  /\bat\s+\S+\.(js|tsx?)/i,
];
const isTechnical = (text: string) => technical.some((pattern) => pattern.test(text));

/**
 * Servers fail with sentences for people or with technical texts. Gives the sentence when there is one, cut
 * free of codes around it.
 */
export function serverMessageFromDetails(message: string | undefined): string | undefined {
  const rest = (message ?? '')
    .replace(/\s*\[\d{3}\]\s*$/, '')
    .replace(/^Firebase:\s*/, '')
    .replace(/\s*\([a-z-]+\/[a-z-]+\)\.?\s*$/, '')
    .trim();
  if (!rest || rest === rest.toUpperCase() || /^[a-z_-]+$/.test(rest)) return undefined;
  if (!isTechnical(rest)) return rest;
  const start = rest.slice(0, Math.max(rest.indexOf(':'), 0)).trim();
  if (!start || isTechnical(start)) return undefined;
  return start.endsWith('.') ? start : `${start}.`;
}
