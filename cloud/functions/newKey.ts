import { randomBytes } from 'node:crypto';

/** The secret part of a public address: 24 characters that need no encoding. */
export const newKey = () => randomBytes(18).toString('base64url');
