import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { askReason } from '#/kit/dialogs/askReason';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { StaffMovementRecord } from '#/model/staffMovement';
import { serverTime, type Write } from '#/model/writes';
import { awaitsMember, isDisputed } from '#/payroll/actions/staffEntryTexts';

interface ReceiptAnswer {
  received: boolean;
  note: string;
}

/**
 * Who has said that he got nothing may have got it since. Nothing when it was answered on another phone, or is a
 * set-off, which the server books.
 */
export function cashReceiptAnswerWrites(
  repository: DataRepository,
  entry: StaffMovementRecord,
  { received, note }: ReceiptAnswer,
): Write[] {
  const isOpen = awaitsMember(entry) || (received && isDisputed(entry));
  if (!isOpen || entry.tur === 'mahsup') return [];
  const onayNotu = received ? '' : note.trim();
  const update = {
    onay: received ? 'alindi' : 'itiraz',
    onayTarihi: serverTime,
    ...(onayNotu && { onayNotu }),
  };
  return [{ path: repository.path('personelHareketleri', entry.id), update }];
}

/** "Aldım", "Almadım": a member's word on money that was put into his hand. */
export async function answerCashReceipt(
  repository: DataRepository,
  entry: StaffMovementRecord,
  received: boolean,
): Promise<void> {
  const answer = received
    ? { reason: '' }
    : await askReason({
        title: 'Almadığını bildir',
        label: 'Not',
        placeholder: 'Ör. 3.000 ₺ aldım, 5.000 değil',
        isOptional: true,
        maxLength: 300,
        yes: 'Bildir',
      });
  if (!answer) return;
  const writes = cashReceiptAnswerWrites(repository, entry, { received, note: answer.reason });
  if (writes.length === 0) return;
  trackPendingWrite(writes, received ? 'Onay' : 'Bildirim');
  showSnackMessage(received ? 'Onaylandı.' : 'Bildirildi; patron ve muhasebe görür, kaydı düzeltir.');
}
