interface CancelledPayments {
  onJobs: number;
  onSales: number;
  refunded: number;
}

/** Money taken for what was cancelled later stands under a balance, not in it. Null when there is none. */
export function cancelledPaymentsNote(
  { onJobs, onSales, refunded }: CancelledPayments,
  format: (amount: number) => string,
): string | null {
  if (onJobs + onSales < 1) return null;
  const forWhat = [onJobs > 0 && 'işe', onSales > 0 && 'satışa'].filter(Boolean).join(' ve ');
  const returned = refunded >= 1 ? ` · ${format(refunded)} iade edildi` : '';
  return `İptal edilen ${forWhat} alınan ödeme · ${format(onJobs + onSales)} (bakiyeye girmez)${returned}`;
}
