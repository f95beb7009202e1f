import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { RefundEntry } from '#/model/refund';

/** What stands in the way of a refund; undefined when it can be sent. */
export function validateRefund(
  refundable: number,
  { amount, reason }: { amount: number | null; reason: string },
): string | undefined {
  if (amount === null || amount <= 0) return 'İade tutarını yaz.';
  if (amount > refundable) return `En çok ${formatLira(refundable)} iade edilebilir.`;
  return reason.trim() === '' ? 'İade sebebini yaz.' : undefined;
}

/** "200 ₺ iade edildi · 5 Mart · Fazla alındı · Ada" */
export function refundEntryText({ tutar, tarih, sebep, eden, iptal }: RefundEntry): string {
  return joinNonBlankWithDot([
    `${formatLira(tutar)} iade edildi`,
    tarih ? formatDayMonth(tarih) : '',
    sebep,
    eden,
    iptal ? 'kasadan iptal edildi' : '',
  ]);
}
