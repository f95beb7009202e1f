/*
 * Carries out the steps a purchase can take, each as one function for the page to call. Most ask
 * something first, a reason, a confirmation or the order's details, then go through
 * callPurchaseFunction and say that it worked. An undefined answer means the failure has already
 * been told, so nothing more is said here. Receiving goods differs: it opens the receipt page and
 * hands it a callback that books what was counted.
 */
import { askReason } from '#/kit/dialogs/askReason';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import { goodsReceiptPage } from '#/materials/pages';
import type { PurchaseAnswer } from '#/model/calls';
import type { PurchaseRecord } from '#/model/purchase';
import type { StockCardRecord } from '#/model/stockCard';
import type { SupplierRecord } from '#/model/supplier';
import { callPurchaseFunction } from '#/purchasing/orders/callPurchaseFunction';
import { OrderDialog } from '#/purchasing/orders/OrderDialog';
import { outstandingQuantity } from '#/purchasing/orders/purchaseTexts';
import { usualSupplier } from '#/purchasing/orders/usualSupplier';

/*
 * The steps of a purchase as they are taken on its page. The server decides whether one still fits; the page
 * follows the record that it changes.
 */

export async function approvePurchase({ id }: PurchaseRecord) {
  if (await callPurchaseFunction('onayla', { id })) showSnackMessage('Onaylandı; sipariş verilecek.');
}

export async function rejectPurchase({ id }: PurchaseRecord) {
  const answer = await askReason({
    title: 'Talebi reddet',
    label: 'Sebep',
    isOptional: true,
    maxLength: 200,
    yes: 'Reddet',
  });
  // The answer itself is tested and not its reason, so a rejection with the optional reason left
  // blank still goes through, while a dismissed dialog stops here.
  if (answer && (await callPurchaseFunction('reddet', { id, sebep: answer.reason })))
    showSnackMessage('Reddedildi.');
}

export async function cancelPurchase({ id }: PurchaseRecord) {
  const answer = await askReason({
    title: 'Talep iptal edilsin mi?',
    label: 'İptal sebebi',
    maxLength: 200,
    yes: 'İptal et',
    destructive: true,
  });
  if (answer && (await callPurchaseFunction('iptal', { id, sebep: answer.reason })))
    showSnackMessage('İptal edildi.');
}

export async function closePurchaseShort({ id }: PurchaseRecord) {
  const isSure = await confirmAction({
    title: 'Eksikle kapatılsın mı?',
    text: 'Gelmeyen kalemler beklenmez; fark istisna özetine yazılır.',
    yes: 'Kapat',
  });
  if (isSure && (await callPurchaseFunction('kapat', { id }))) showSnackMessage('Sipariş kapatıldı.');
}

export async function orderPurchase(
  purchase: PurchaseRecord,
  suppliers: readonly SupplierRecord[],
  cards: readonly StockCardRecord[],
) {
  // The dialog has to pick a wholesaler from this list, so without one there is nothing to open.
  if (suppliers.length === 0) {
    showSnackMessage("Önce İşletmem > Toptancılar'dan toptancıyı ekle.");
    return;
  }
  const order = await openDialog(OrderDialog, {
    suppliers,
    usual: usualSupplier(purchase, suppliers, cards),
  });
  if (!order) return;
  // beklenenTarih is sent in milliseconds, and left out entirely when no day was chosen.
  const answer = await callPurchaseFunction('siparis', {
    id: purchase.id,
    tedarikciId: order.supplierId,
    ...(order.day && { beklenenTarih: order.day.getTime() }),
  });
  if (answer) showSnackMessage(`Sipariş ${answer.siparisNo ?? ''} verildi. PDF'i toptancıya gönder.`);
}

/**
 * The form starts with what is still outstanding on each line, not with what was ordered.
 */
export async function receivePurchase(purchase: PurchaseRecord) {
  const { id, durum, kalemler, kabuller } = purchase;
  await pushScreen(goodsReceiptPage, {
    title: durum === 'kismen' ? 'Kalanı teslim al' : 'Mal geldi',
    hint: 'Beklenen miktar yazılı; saydığın farklıysa düzelt. Hasarlıyı ayrı yaz (stoğa girmez). Eksik geldiyse sipariş açık kalır.',
    lines: kalemler.map((line) => ({ ...line, miktar: outstandingQuantity(line) })),
    // kabulSayisi is the number of deliveries known when the page opened. It lets
    // callPurchaseFunction tell a repeated attempt from a next delivery with the same quantities.
    // The result tells the receipt page whether the booking succeeded.
    async book(receipt) {
      const answer = await callPurchaseFunction('kabul', { id, ...receipt, kabulSayisi: kabuller.length });
      if (answer) showSnackMessage(receivedText(answer));
      return answer !== undefined;
    },
  });
}

/**
 * Differences are listed only for a completed order; trimEnd drops the space that remains when
 * there are none.
 */
export function receivedText({ durum, farklar = [] }: PurchaseAnswer): string {
  if (durum !== 'tamam') return 'Gelen stoğa girdi; eksik var, sipariş açık.';
  return `Mal teslim alındı, stoğa girdi. ${farklar.join('; ')}`.trimEnd();
}
