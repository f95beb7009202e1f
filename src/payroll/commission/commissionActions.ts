/*
 * Carries out the two things that can be done with a month's commission: writing it into the
 * salesperson's account, and cancelling a payment recorded for it. Each asks first and changes
 * nothing when the dialog is dismissed. The figures come from the `SalespersonMonth` handed in, so
 * the caller's month decides what is written.
 */
import { cancelCashEntry } from '#/cash/cancel/cancelCashEntry';
import type { DataRepository } from '#/data/repository';
import { askCancellationReason } from '#/kit/dialogs/askCancellationReason';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { monthKey } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { MonthPeriod } from '#/kit/text/periods';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StaffMovementRecord } from '#/model/staffMovement';
import { saveStaffTransaction } from '#/payroll/actions/staffEntry';
import { commissionEntry, postingDateFor, staffEntryIdFor } from '#/payroll/commission/monthEntry';
import { commissionFigures, type SalespersonMonth } from '#/payroll/commission/salespersonMonth';

/** "Carisine yaz": the commission becomes something that the business owes. It is paid from his account. */
export async function writeCommissionToAccount(
  repository: DataRepository,
  month: SalespersonMonth,
  period: MonthPeriod,
  entries: readonly StaffMovementRecord[],
): Promise<void> {
  const { uid, name } = month;
  // The same figure goes into the question, the entry and the closing message. As
  // `commissionEntry` works it out from the same month, the amounts agree and no "hesaplanan" part
  // is added.
  const { payable } = commissionFigures(month);
  const isSure = await confirmAction({
    title: `${name} · ${period.label} primi carisine yazılsın mı?`,
    text: `${formatLira(payable)} hak edilen olarak carisine düşer; satışçı Cari hesabım'da görür. Ödemesini carisinden yaparsın.`,
    yes: 'Carisine yaz',
    destructive: false,
  });
  if (!isSure) return;
  const donem = monthKey(period.start);
  // `entries` must include the cancelled ones, or their ids would look free. If
  // satisPrimi_selin_2026-12 is taken, the next id is satisPrimi_selin_2026-12_2.
  const id = staffEntryIdFor('satisPrimi', uid, donem, new Set(entries.map((entry) => entry.id)));
  // `donem` names the month being paid, whatever day it is written; the date is held back to the
  // period's last minute when that has passed.
  const when = { donem, tarih: postingDateFor(period, new Date()) };
  saveStaffTransaction(repository, { uid, name }, commissionEntry(month, payable, when), id);
  showSnackMessage(`${name}: ${formatLira(payable)} prim carisine yazıldı.`);
}

/** Takes back what a former version has paid, here and in the cash desk. */
export async function cancelCommissionPayment(
  repository: DataRepository,
  { name, payment }: SalespersonMonth,
  { label }: MonthPeriod,
): Promise<void> {
  // Without a recorded payment there is nothing to take back, and no question is asked.
  if (!payment) return;
  const answer = await askCancellationReason({
    title: 'Prim ödemesi iptal edilsin mi?',
    text: `${joinNonBlankWithDot([name, label, formatLira(payment.tutar)])}. Kasadaki gideri de iptal edilir; prim yeniden "ödenecek" görünür.`,
  });
  if (!answer) return;
  // The payment's document and its cash entry are handed over together, so that one reason covers
  // both.
  const cancelled = {
    payment: { path: repository.path('primOdemeleri', payment.id) },
    cashId: payment.kasaId,
    reason: answer.reason,
    label: 'Prim ödemesinin iptali',
  };
  // Awaited, so that the message doesn't announce the cancellation before the call has finished.
  await whileBusy('İptal ediliyor…', cancelCashEntry(repository, cancelled));
  showSnackMessage('Prim ödemesi iptal edildi.');
}
