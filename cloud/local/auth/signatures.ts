import { createHmac, timingSafeEqual } from 'node:crypto';

/**
 * Signs what clients keep for this server and bring back. A key is derived for each kind, so that one kind never
 * passes for another.
 */
export function openSignatures(secret: string) {
  const sign = (kind: string, text: string) =>
    createHmac('sha256', `${kind}:${secret}`).update(text).digest('base64url');
  return {
    sign,
    isSigned(kind: string, text: string, signature: string): boolean {
      const expected = Buffer.from(sign(kind, text));
      const given = Buffer.from(signature);
      return given.length === expected.length && timingSafeEqual(given, expected);
    },
  };
}
