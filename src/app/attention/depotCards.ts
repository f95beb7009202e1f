import { type AttentionView, preview } from '#/app/attention/attentionView';
import type { HomeCard } from '#/app/attention/homeCard';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { depotPage } from '#/materials/pages';
import { type MaterialRequestRecord, materialRequestSummary } from '#/model/materialRequest';
import {
  isCancelledJobList,
  isListRequest,
  isPreparedCancelledJobList,
  isReceiptOrSaleRequest,
  isReceiptRequest,
} from '#/model/materialRequestState';
import {
  firstItemsPreview,
  isPurchaseOrderOpen,
  type PurchaseRecord,
  purchaseRequestSubtitle,
  purchaseStateLabel,
} from '#/model/purchase';
import { requestsToDealWith } from '#/model/requestsToDealWith';
import { purchasingRights } from '#/model/rights';
import type { StockCardRecord } from '#/model/stockCard';
import { canApproveCount, countDifferences, countLocationLabel, type StockCount } from '#/model/stockCount';
import { isOutOfStock, isStockCardPending, needsRestock } from '#/model/stockLevel';
import { purchasePage, purchasingPage } from '#/purchasing/pages';
import { cardSource } from '#/stock/list/stockRowTexts';
import { productPage, stockCountPage, stockCountsPage, stockListPage } from '#/stock/pages';
import IconAddShoppingCart from '~icons/ic/outline-add-shopping-cart';
import IconReturn from '~icons/ic/outline-assignment-return';
import IconFactCheck from '~icons/ic/outline-fact-check';
import IconInventory from '~icons/ic/outline-inventory-2';
import IconShipping from '~icons/ic/outline-local-shipping';
import IconPriceCheck from '~icons/ic/outline-price-check';
import IconRule from '~icons/ic/outline-rule';
import IconShoppingCart from '~icons/ic/outline-shopping-cart';

const requestTitle = (one: MaterialRequestRecord) => {
  if (isListRequest(one)) return 'Malzeme listesi';
  return isReceiptOrSaleRequest(one) ? one.ad : materialRequestSummary(one);
};

function requestDetail(one: MaterialRequestRecord): string {
  if (!isReceiptOrSaleRequest(one)) return joinNonBlankWithDot([one.ustaAd, one.musteriAd]);
  const of = isReceiptRequest(one) ? one.faturaNo : one.musteriAd;
  return joinNonBlankWithDot([`${one.kalemler.length} kalem`, of]);
}

/** Material on its way from hand to hand. */
export function materialCards({ session, business }: AttentionView): HomeCard[] {
  const requests = session.openMaterialRequests.value;
  // Of a cancelled job's list nothing is left to do until something of it was prepared.
  const current = requestsToDealWith(requests, business, session.activeStockCards.value).filter(
    (one) => !isCancelledJobList(one),
  );
  const waiting = current.filter((one) => one.durum === 'bekliyor');
  const ready = current.filter((one) => one.durum === 'hazir');
  const toShelf = requests.filter(isPreparedCancelledJobList);
  const corrections = session.correctionRequests.value;
  const onTap = () => pushScreen(depotPage);
  return [
    {
      kind: 'talep',
      title: 'Depo işleri',
      area: 'DEPO',
      icon: IconAddShoppingCart,
      severity: 'uyari',
      summary: `${waiting.length} depo işi bekliyor`,
      lines: waiting.map((one) => ({
        key: `talep:${one.id}`,
        title: requestTitle(one),
        subtitle: requestDetail(one),
        onTap,
      })),
      onTap,
    },
    {
      kind: 'talep',
      title: 'İş iptal edildi · rafa geri koy',
      area: 'DEPO',
      icon: IconReturn,
      severity: 'uyari',
      summary:
        toShelf.length === 1
          ? 'İptal edilen işin malzemesi rafa dönecek'
          : `${toShelf.length} iptal edilen işin malzemesi rafa dönecek`,
      lines: toShelf.map((one) => ({
        key: `rafa:${one.id}`,
        title: requestTitle(one),
        subtitle: joinNonBlankWithDot([one.ustaAd, one.musteriAd]),
        onTap,
      })),
      onTap,
    },
    {
      kind: 'teslim',
      title: 'Teslim alınmayan malzeme',
      area: 'DEPO',
      icon: IconShipping,
      severity: 'bilgi',
      summary: `${ready.length} hazır malzeme teslim alınmadı`,
      lines: ready.map((one) => ({
        key: `hazir:${one.id}`,
        title: isListRequest(one) ? 'Malzeme listesi' : materialRequestSummary(one),
        subtitle: joinNonBlankWithDot([one.ustaAd, one.musteriAd]),
        onTap,
      })),
      onTap,
    },
    {
      kind: 'duzeltme',
      title: 'Düzeltme istenen teslimler',
      area: 'DEPO',
      icon: IconRule,
      severity: 'uyari',
      summary: `${corrections.length} teslimde düzeltme istendi`,
      lines: corrections.map((one) => ({
        key: `duzeltme:${one.id}`,
        title: isListRequest(one) ? 'Malzeme listesi' : materialRequestSummary(one),
        subtitle: joinNonBlankWithDot([one.ustaAd, one.duzeltmeNotu]),
        onTap,
      })),
      onTap,
    },
  ];
}

export function lowStockCard({ session, person, rights }: AttentionView): HomeCard {
  const isOthers = rights.isSalesOnly && !person.departmanlar.includes('depo');
  const cards = isOthers ? [] : (session.activeStockCards.value ?? []).filter(needsRestock);
  const low = [...cards.filter(isOutOfStock), ...cards.filter((card) => !isOutOfStock(card))];
  const quantity = ({ birim, miktar }: StockCardRecord) => formatQuantityWithUnit(birim, miktar);
  const onTap = () => pushScreen(stockListPage);
  return {
    kind: 'stok',
    title: 'Azalan stok',
    area: 'DEPO',
    icon: IconInventory,
    severity: 'uyari',
    summary: `${low.length} ürün azaldı`,
    detail: preview(low.map((card) => `${card.ad}: ${quantity(card)}`)),
    lines: low.map((card) => ({
      key: `stok:${card.id}:${isOutOfStock(card) ? 'bitti' : 'azaldi'}`,
      title: card.ad,
      subtitle: isOutOfStock(card) ? 'Bitti' : `Kalan ${quantity(card)}`,
      onTap,
    })),
    onTap,
  };
}

/** What somebody has asked for and another has to allow. */
export function depotApprovalCards(view: AttentionView): HomeCard[] {
  const { session, person, business, rights } = view;
  // Orders on their way only wait for a delivery, a request for a yes.
  const purchases = session.openPurchases.value
    .filter((one) => movesPurchaseOn(one, view))
    .sort((a, b) => Number(b.durum === 'onayda') - Number(a.durum === 'onayda'));
  const isOwnCount = ({ sayanUid }: StockCount) => sayanUid === person.id;
  const counts = session.countsAwaitingApproval.value.filter(
    (one) => one.durum === 'onayda' && canApproveCount(person, one) && !isOwnCount(one),
  );
  const recounts = session.countsAwaitingApproval.value.filter(
    (one) => one.durum === 'yeniden' && isOwnCount(one),
  );
  const newCards =
    business.isletme && rights.accountsStock
      ? (session.activeStockCards.value ?? []).filter(isStockCardPending)
      : [];
  return [
    {
      kind: 'satinAlma',
      title: 'Satın alma',
      area: 'DEPO',
      icon: IconShoppingCart,
      severity: 'uyari',
      summary: `${purchases.length} satın alma işi bekliyor`,
      detail: preview(purchases.map((one) => `${purchaseRequestSubtitle(one)}: ${purchaseStateLabel(one)}`)),
      lines: purchases.map((one) => ({
        key: `satinalma:${one.id}:${one.durum}`,
        title: purchaseRequestSubtitle(one),
        subtitle: joinNonBlankWithDot([purchaseStateLabel(one), firstItemsPreview(one)]),
        onTap: () => pushScreen(purchasePage, { purchaseId: one.id }),
      })),
      onTap: () => pushScreen(purchasingPage),
    },
    {
      kind: 'sayim',
      title: 'Onay bekleyen sayımlar',
      area: 'DEPO',
      icon: IconFactCheck,
      severity: 'uyari',
      summary: `${counts.length} sayım onayını bekliyor`,
      detail: preview(counts.map((one) => `${countLocationLabel(one)}: fark ${formatLira(one.farkTutari)}`)),
      lines: counts.map((one) => ({
        key: `sayim:${one.id}`,
        title: joinNonBlankWithDot([countLocationLabel(one), one.sayanAd]),
        subtitle: `Fark ${formatLira(one.farkTutari)} · ${countDifferences(one).length} kalem`,
        onTap: () => pushScreen(stockCountPage, { countId: one.id }),
      })),
      onTap: () => pushScreen(stockCountsPage),
    },
    {
      kind: 'sayim',
      title: 'Yeniden sayılacaklar',
      area: 'DEPO',
      icon: IconFactCheck,
      severity: 'uyari',
      summary: `${recounts.length} sayımda yeniden sayılacak kalem var`,
      lines: recounts.map((one) => ({
        key: `yenidenSay:${one.id}`,
        title: countLocationLabel(one),
        subtitle: `${one.yenidenSay.length} kalem yeniden sayılacak`,
        onTap: () => pushScreen(stockCountPage, { countId: one.id }),
      })),
      onTap: () => pushScreen(stockCountsPage),
    },
    {
      kind: 'stok',
      title: 'Fiyat ve onay bekleyen kartlar',
      area: 'DEPO',
      icon: IconPriceCheck,
      severity: 'uyari',
      summary: `${newCards.length} yeni stok kartı onay bekliyor`,
      // The depot opens them, and knows no prices.
      departments: ['muhasebe'],
      detail: preview(newCards.map((card) => card.ad)),
      lines: newCards.map((card) => ({
        key: `stokOnay:${card.id}`,
        title: card.ad,
        subtitle: joinNonBlankWithDot([cardSource(card), card.isteyen]),
        onTap: () => pushScreen(productPage, { cardId: card.id }),
      })),
      onTap: () => pushScreen(stockListPage),
    },
  ];
}

/** Nobody but the owner approves what he has asked for himself. */
function movesPurchaseOn(one: PurchaseRecord, { person, business, rights }: AttentionView): boolean {
  if (!business.isletme) return false;
  const { isManager, seesAccounts, receivesGoods } = purchasingRights(person, business);
  if (one.durum === 'onayda') return isManager && (rights.isOwner || one.isteyenUid !== person.id);
  if (one.durum === 'onaylandi') return seesAccounts;
  return isPurchaseOrderOpen(one) && receivesGoods;
}
