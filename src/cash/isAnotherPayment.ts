import { formatLira } from '#/kit/text/money';

/** Why a payment isn't written: while its form stood open a colleague entered one to the same receiver. */
export const paidMeanwhile = (payment: { tutar: number } | undefined): string | null =>
  payment ? `Bu arada ${formatLira(payment.tutar)} ödeme yazılmış. Ödeme yeniden yazılmadı.` : null;
