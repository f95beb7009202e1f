import { formatLira } from '#/kit/text/money';

/** Cash in somebody's hands is his debt to the business; nothing held, or too much handed over, is none. */
export const signedHeldCash = (held: number) =>
  held > 0
    ? { text: `−${formatLira(held)}`, color: 'var(--danger)' }
    : { text: formatLira(Math.abs(held)), color: 'var(--inkMuted)' };
