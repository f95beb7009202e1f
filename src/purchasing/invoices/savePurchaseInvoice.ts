import { within } from '#/data/cloudFailure';
import { trackPendingWrite } from '#/data/pendingWrites';
import { supplierTransactionsSince } from '#/data/purchaseQueries';
import type { DataRepository } from '#/data/repository';
import { loadGoodsEnteredByHand } from '#/data/stockQueries';
import { ask } from '#/kit/dialogs/ask';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { addDays } from '#/kit/text/calendar';
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { groupedBy } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { arrivingGoods } from '#/model/invoiceAcceptance';
import type { StockLineRecord } from '#/model/purchaseInvoice';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockMovementRecord } from '#/model/stockMovement';
import type { SupplierRecord } from '#/model/supplier';
import type { SupplierMovement } from '#/model/supplierMovement';
import { duplicateInvoiceMessage } from '#/purchasing/invoices/earlierInvoice';
import { enteredByHand, goodsStillToCome } from '#/purchasing/invoices/enteredByHand';
import {
  findDuplicateInvoiceInEditor,
  likelyOrder,
  linkedOrder,
  linkToOrder,
  otherSellerText,
  priceUnlikeOrder,
  supplierOfDraft,
} from '#/purchasing/invoices/invoiceDraft';
import { lineUnitDiffersFromCard, unitQuestionText } from '#/purchasing/invoices/matchInvoiceLine';
import { newCardKey, purchaseInvoiceWrites } from '#/purchasing/invoices/purchaseInvoiceWrites';
import { resolveLineUnit } from '#/purchasing/invoices/resolveLineUnit';
import { typedPurchase } from '#/purchasing/invoices/typedPurchase';
import type { PurchaseInvoiceEditor } from '#/purchasing/invoices/useInvoiceEditor';

/** Checks, asks what is unclear, books and closes the editor. `putAway` are the cards that no list shows. */
export async function savePurchaseInvoice(
  editor: PurchaseInvoiceEditor,
  repository: DataRepository,
  putAway: readonly StockCardRecord[],
): Promise<void> {
  const { latest, context, page, tellProblem } = editor;
  const supplier = supplierOfDraft(latest(), context);
  if (!supplier) return tellProblem('Faturayı kesen toptancıyı seç ya da adını yaz.');
  if (latest().lines.length === 0) return tellProblem('En az bir kalem ekle.');
  if (!(await clearUnits(editor))) return;

  const otherSeller = otherSellerText(latest(), context);
  if (otherSeller && !(await confirmSeller(otherSeller, supplier.ad))) return;
  const duplicate = findDuplicateInvoiceInEditor(latest(), context);
  const isOwedAlready = duplicate !== undefined && !duplicate.iptal;
  if (isOwedAlready && !(await confirmSecondBooking(duplicateInvoiceMessage(duplicate)))) return;
  const replaced = isOwedAlready ? null : await clearTypedPurchase(editor, repository, supplier);
  if (replaced === undefined || !page.isOpen()) return;
  const unknown = latest().lines.filter((line) => !line.stokId);
  if (unknown.length > 0 && !(await confirmNewCards(unknown))) return;
  if (!linkedOrder(latest(), context) && !(await clearOrder(editor, supplier.id))) return;
  const isOrdered = linkedOrder(latest(), context) !== undefined;
  const inStock = isOrdered ? [] : await clearEnteredGoods(editor, repository);
  if (!inStock || !page.isOpen()) return;

  const draft = latest();
  const order = linkedOrder(draft, context);
  const cards = [...context.cards, ...putAway];
  const writes = purchaseInvoiceWrites(repository, {
    draft,
    supplier,
    order,
    suppliers: context.suppliers,
    cards,
    isSecond: duplicate !== undefined,
    inStock,
    replaced,
    now: new Date(),
  });
  trackPendingWrite(writes, 'Fatura', 'aynı fatura zaten girilmiş olabilir, listeye bak');
  page.close();
  const bringsGoods = arrivingGoods(goodsStillToCome(draft.lines, inStock), cards).length > 0;
  showSnackMessage(savedText(order !== undefined, bringsGoods, repository.isBusinessAccount));
}

/** Goods enter the stock in the card's unit; false while a line's unit remains unclear. */
async function clearUnits(editor: PurchaseInvoiceEditor): Promise<boolean> {
  for (const line of editor.latest().lines) {
    const card = editor.context.cards.find(({ id }) => id === line.stokId);
    if (!card || !lineUnitDiffersFromCard(line, card)) continue;
    if (await resolveLineUnit(editor, line, card)) continue;
    if (editor.page.isOpen()) {
      editor.tellProblem(
        `${line.ad}: ${unitQuestionText(line, card)} Cevapla ya da kalemin menüsünden başka karta eşleştir.`,
      );
    }
    return false;
  }
  return true;
}

/** What the invoice takes the place of in the wholesaler's account, null for nothing; undefined when he goes back. */
async function clearTypedPurchase(
  { latest }: PurchaseInvoiceEditor,
  repository: DataRepository,
  { id, ad }: SupplierRecord,
): Promise<SupplierMovement | null | undefined> {
  if (!id) return null;
  const since = addDays(latest().date, -7);
  const movements = await supplierTransactionsSince(repository, id, since).catch(() => []);
  const typed = typedPurchase(movements, latest());
  if (!typed) return null;
  const { tarih, tutar, aciklama } = typed;
  return ask({
    title: 'Bu alış cariye yazılmış olabilir',
    text: `${joinNonBlankWithDot([ad, formatDayMonth(tarih), formatLira(tutar), aciklama])}\n\nBu faturanın alışıysa yerine fatura geçsin; yoksa borç iki kez görünür.`,
    answers: { 'Ayrı alış': null, 'Yerine geçsin': typed },
  });
}

/** Goods that come with an order are received there, not a second time; false while he goes back to the editor. */
async function clearOrder(editor: PurchaseInvoiceEditor, supplierId: string): Promise<boolean> {
  const { latest, context, change, tellProblem } = editor;
  const likely = likelyOrder(latest(), supplierId, context, new Date());
  if (!likely) return true;
  const { order, ordered } = likely;
  const answer = await ask({
    title: 'Bu mal siparişle mi geliyor?',
    text: `${ordered.ad}, ${order.siparisNo} siparişinde de var. Bağlarsan mal sipariş üzerinden teslim alınır; bağlamazsan depoya ayrı mal kabul düşer.`,
    answers: { 'Ayrı alış': 'apart', 'Siparişe bağla': 'linked' },
  });
  if (answer !== 'linked') return answer === 'apart';
  change({ ...linkToOrder(latest(), order.id), supplierId });
  if (!latest().lines.some((line) => priceUnlikeOrder(line, latest(), context))) return true;
  // Whether the goods cost what the invoice says is decided beside each line.
  tellProblem('Fatura siparişe bağlandı. Fiyatı siparişten farklı kalem var; bak, sonra yeniden kaydet.');
  return false;
}

/**
 * What was entered by hand and lies there, so that it isn't added once more; undefined when he goes back to the editor.
 * Without a connection nobody knows, and nothing is asked.
 */
async function clearEnteredGoods(
  { latest, context }: PurchaseInvoiceEditor,
  repository: DataRepository,
): Promise<readonly StockMovementRecord[] | undefined> {
  const since = addDays(latest().date, -7);
  const movements = await within(6, loadGoodsEnteredByHand(repository, since)).catch(() => []);
  const entered = enteredByHand(movements, latest(), context.earlier);
  if (entered.length === 0) return [];
  // All of them: the answer counts for each.
  const rows = entered.map(({ ad, birim, miktar, tarih, yapan }) =>
    joinNonBlankWithDot([ad, formatQuantityWithUnit(birim, miktar), formatDayMonth(tarih), yapan]),
  );
  return ask({
    title: 'Bu mal stoğa girilmiş olabilir',
    text: `${rows.join('\n')}\n\nBu faturanın malıysa yeniden eklenmesin; yoksa stokta iki kez görünür. Girişte kasaya gider de yazıldıysa onu "Kasa"dan iptal et: faturanın ödemesi ayrıca yazılır.`,
    answers: { 'Ayrı mal, ekle': [], 'Stokta, ekleme': entered },
  });
}

const confirmSeller = (message: string, chosen: string) =>
  confirmAction({
    title: 'Fatura başka toptancının olabilir',
    text: `${message} Kaydedersen borç ${chosen} carisine yazılır.`,
    yes: 'Yine de kaydet',
  });

const confirmSecondBooking = (message: string) =>
  confirmAction({
    title: 'Bu fatura girilmiş olabilir',
    text: `${message} Yine de kaydedersen toptancının carisine ikinci kez borç yazılır.`,
    yes: 'Yine de kaydet',
  });

function confirmNewCards(lines: readonly StockLineRecord[]): Promise<boolean> {
  const names = [...groupedBy(lines, newCardKey).values()].map(([line]) => line!.ad);
  return confirmAction({
    title: `${lines.length} kalem için yeni kart açılacak`,
    text: `${names.slice(0, 5).join(', ')}${names.length > 5 ? ' …' : ''}\n\nBu ürünler stokta başka adla varsa geri dön ve kalemin menüsünden "Stoktakiyle eşleştir"i seç.`,
    yes: 'Kartları aç ve kaydet',
    destructive: false,
  });
}

function savedText(hasOrder: boolean, bringsGoods: boolean, isBusinessAccount: boolean): string {
  if (hasOrder)
    return 'Fatura siparişe bağlandı. Mal sipariş üzerinden teslim alınır; fark varsa istisnaya yazılır.';
  if (!bringsGoods) return 'Fatura kaydedildi.';
  return isBusinessAccount
    ? 'Fatura kaydedildi. Mal kabul depoya düştü; depo teslim alınca stoğa girer.'
    : 'Fatura kaydedildi; ürünler stoğa girdi.';
}
