/*
 * Tells the user what cancelling a movement brings with it, asks for a reason, and only then
 * cancels. Closing the question leaves everything as it was.
 */
import type { DataRepository } from '#/data/repository';
import { askCancellationReason } from '#/kit/dialogs/askCancellationReason';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { SupplierRecord } from '#/model/supplier';
import { type SupplierMovement, supplierMovementLabel } from '#/model/supplierMovement';
import { cancelSupplierMovement } from '#/purchasing/wholesalers/cancelSupplierMovement';

export async function confirmCancelSupplierMovement(
  repository: DataRepository,
  supplier: SupplierRecord,
  movement: SupplierMovement,
  wasPaidOnTheSpot: boolean,
): Promise<void> {
  const { tarih, tutar, aciklama, tur, faturaId } = movement;
  const summary = `${joinNonBlankWithDot([formatDateLong(tarih), formatLira(Math.abs(tutar)), aciklama])}.`;
  // A payment takes its expense along, and a movement from an invoice takes the invoice. For any
  // other, the blank faturaId itself is the result and adds nothing to the text.
  const consequence =
    tur === 'odeme'
      ? ' Kasadaki gideri de iptal edilir.'
      : faturaId && ' Faturası da geçersiz olur; siparişsiz gelen mal stoktan çıkar.';
  // The payment made with the purchase is a movement of its own and isn't touched here, so the
  // user is told to cancel it separately if needed.
  const payment = wasPaidOnTheSpot ? ' Peşin ödemesi kalır; yapılmadıysa onu da iptal et.' : '';
  const answer = await askCancellationReason({
    title: `${supplierMovementLabel(movement)} iptal edilsin mi?`,
    text: `${summary}${consequence}${payment}`,
  });
  if (!answer) return;
  // Awaited, so that the message below doesn't come before the work has ended.
  await whileBusy('İptal ediliyor…', cancelSupplierMovement(repository, supplier, movement, answer.reason));
  showSnackMessage('İptal edildi; borç düzeldi.');
}
