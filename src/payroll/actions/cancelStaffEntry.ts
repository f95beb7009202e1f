import { cancelCashEntry } from '#/cash/cancel/cancelCashEntry';
import { asItStands } from '#/data/asItStands';
import { staffTransactionAsOfNow } from '#/data/payrollQueries';
import type { DataRepository } from '#/data/repository';
import { askCancellationReason } from '#/kit/dialogs/askCancellationReason';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { TechnicianPaymentRecord } from '#/model/olderPayments';
import type { StaffMovementRecord } from '#/model/staffMovement';
import { staffEntryLabel } from '#/payroll/actions/staffEntryTexts';

interface Wrong {
  label: string;
  record: Pick<StaffMovementRecord, 'tutar' | 'tarih' | 'kasaId'>;
  /** What becomes of the balance. */
  effect: string;
}

const askReasonFor = ({ label, record: { tutar, tarih, kasaId }, effect }: Wrong) =>
  askCancellationReason({
    title: `${label} iptal edilsin mi?`,
    text: `${formatLira(tutar)} · ${formatDateLong(tarih)}. ${effect}${kasaId ? '; kasadaki gideri de iptal edilir.' : '.'}`,
  });

/** Takes a wrong entry out of a member's balance, and what it took out of the cash desk with it. */
export async function cancelStaffEntry(
  repository: DataRepository,
  entry: StaffMovementRecord,
): Promise<void> {
  const answer = await askReasonFor({
    label: staffEntryLabel(entry),
    record: entry,
    effect: 'Bakiyeye girmez',
  });
  if (!answer) return;
  // He may have said while this was asked that he has got the money after all.
  const stands = await asItStands(staffTransactionAsOfNow(repository, entry.id), ({ onay }) =>
    onay === 'alindi' && entry.onay !== onay
      ? `İptal edilmedi: ${entry.kisiAd} bu arada parayı aldığını onayladı.`
      : null,
  );
  if (!stands) return;
  const payment = { path: repository.path('personelHareketleri', entry.id), more: { etki: 0 } };
  const cancelled = { payment, cashId: entry.kasaId, reason: answer.reason, label: 'İptal' };
  await whileBusy('İptal ediliyor…', cancelCashEntry(repository, cancelled));
  showSnackMessage('İptal edildi.');
}

/** `cancelStaffEntry` for payments of former versions. */
export async function cancelTechnicianPayment(
  repository: DataRepository,
  payment: TechnicianPaymentRecord,
): Promise<void> {
  const answer = await askReasonFor({
    label: payment.tur === 'avans' ? 'Avans' : 'Ödeme',
    record: payment,
    effect: 'Bakiyeye geri eklenir',
  });
  if (!answer) return;
  const cancelled = {
    payment: { path: repository.path('ustaOdemeleri', payment.id) },
    cashId: payment.kasaId,
    reason: answer.reason,
    label: 'Usta ödemesinin iptali',
  };
  await whileBusy('İptal ediliyor…', cancelCashEntry(repository, cancelled));
  showSnackMessage('İptal edildi.');
}
