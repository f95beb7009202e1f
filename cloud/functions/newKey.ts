import { randomBytes } from 'node:crypto';

/**
 * The secret part of a public address: 24 characters that need no encoding. Phones leave a "-" at the end out of the
 * link.
 */
export const newKey = () => randomBytes(18).toString('base64url').replace(/-$/, '0');
