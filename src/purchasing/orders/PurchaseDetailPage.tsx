/*
 * Shows one purchase: its state, lines, amounts and receipts, and below them the steps that the
 * person looking may take. The record is looked up by id in the watched purchases, and the same
 * object goes down to the lines and the buttons, so they all describe one state of it. Rights
 * count twice: they decide which amounts are shown, and `purchaseSteps` gets them to choose the
 * buttons. A pressed button hands the purchase to its action, and nothing here changes the record
 * itself.
 */
import Button, { type ButtonProps } from '@mui/material/Button';
import { EMPTY } from 'rxjs';
import { useAppState, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchPurchases, watchSuppliers } from '#/data/purchaseQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { useBusy } from '#/kit/controls/useBusy';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowList } from '#/kit/frames/RowList';
import { TopBar } from '#/kit/frames/TopBar';
import { formatDayMonth } from '#/kit/text/dates';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { EmptyState } from '#/kit/views/EmptyState';
import type { Icon } from '#/kit/views/icon';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { RowAmount } from '#/kit/views/RowAmount';
import { StatusNote } from '#/kit/views/StatusNote';
import { type PurchaseRecord, purchaseRequestSubtitle, purchaseStateLabel } from '#/model/purchase';
import { openPurchaseOrderPdf } from '#/purchasing/orders/openPurchaseOrderPdf';
import {
  approvePurchase,
  cancelPurchase,
  closePurchaseShort,
  orderPurchase,
  receivePurchase,
  rejectPurchase,
} from '#/purchasing/orders/purchaseActions';
import { type PurchaseStep, purchaseSteps } from '#/purchasing/orders/purchaseSteps';
import {
  goodsReceiptEntryText,
  lineIsAwaited,
  lineProgressText,
  purchaseInformation,
  purchaseTotalText,
  saleValueText,
  unitPriceText,
} from '#/purchasing/orders/purchaseTexts';
import { usePurchasingRights } from '#/purchasing/usePurchasingRights';
import IconInventory from '~icons/ic/outline-inventory-2';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import IconSearchOff from '~icons/ic/round-search-off';
import IconSend from '~icons/ic/round-send';
import styles from './PurchaseDetailPage.module.css';

/**
 * A missing `purchase` has two meanings: the list isn't there yet, or it is there without this id.
 * That is why `purchases.value` is asked again before "Kayıt bulunamadı." is shown; otherwise that
 * message would stand there during loading. An error comes first, even if a record was found.
 */
export function PurchaseDetailPage({ purchaseId }: { purchaseId: string }) {
  const purchases = useQuery(watchPurchases);
  const purchase = purchases.value?.find((one) => one.id === purchaseId);
  return (
    <>
      <TopBar title={purchase ? purchaseRequestSubtitle(purchase) : 'Satın alma'} />
      {purchases.error ? (
        <ReadErrorView title="Satın alma açılamadı" onRetry={purchases.retry} />
      ) : purchase ? (
        <PageWidthBox>
          <Purchase purchase={purchase} />
        </PageWidthBox>
      ) : purchases.value ? (
        <EmptyState icon={IconSearchOff} message="Kayıt bulunamadı." />
      ) : (
        <LoadingView />
      )}
    </>
  );
}

/**
 * The body of the page, drawn only once the record is found, so nothing below has to deal with a
 * missing purchase.
 */
function Purchase({ purchase }: { purchase: PurchaseRecord }) {
  const { seesCosts, isManager } = usePurchasingRights();
  const cards = useLive(useAppState().activeStockCards);
  const { durum, tarih, isteyenAd, neden, kabuller } = purchase;
  // Without the right to see costs this is `false`, which React draws as nothing.
  const total = seesCosts && purchaseTotalText(purchase);
  // A manager who doesn't see costs gets the sale value instead, and only while the state is
  // 'onayda'. As one amount needs `seesCosts` and the other its opposite, the two are never shown
  // together. Until the cards are loaded, the value is worked out with an empty list.
  const saleValue = !seesCosts && isManager && durum === 'onayda' && saleValueText(purchase, cards ?? []);
  return (
    <PageColumn gap={14}>
      <div className={styles.head}>
        <span>{joinNonBlankWithDot([formatDayMonth(tarih), isteyenAd, neden])}</span>
        <StatusNote tone="bilgi">{purchaseStateLabel(purchase)}</StatusNote>
      </div>
      <PurchaseLines purchase={purchase} />
      <div className={styles.information}>
        {total && <b>{total}</b>}
        {saleValue && <b>{saleValue}</b>}
        {purchaseInformation(purchase).map((line) => (
          <span key={line}>{line}</span>
        ))}
      </div>
      {kabuller.length > 0 && (
        <section className={styles.receipts}>
          <h2>Teslim alımlar</h2>
          {kabuller.map((receipt, index) => (
            <p key={`${receipt.tarih?.getTime()} ${index}`}>{goodsReceiptEntryText(receipt, purchase)}</p>
          ))}
        </section>
      )}
      <PurchaseActions purchase={purchase} />
    </PageColumn>
  );
}

/**
 * A unit price needs both the right to see costs and a price above 0, so a line with `birimFiyat`
 * 0 shows its quantity alone.
 */
function PurchaseLines({ purchase }: { purchase: PurchaseRecord }) {
  const { seesCosts } = usePurchasingRights();
  return (
    <RowList>
      {purchase.kalemler.map((line, index) => {
        const progress = lineProgressText(purchase, line);
        // The index is part of the key because `stokId` alone would clash if a product stood in
        // two lines.
        return (
          <li key={`${line.stokId} ${index}`}>
            <ListRow
              title={line.ad}
              detail={
                progress && (
                  <span className={lineIsAwaited(purchase, line) ? styles.awaited : undefined}>
                    {progress}
                  </span>
                )
              }
              trailing={
                <RowAmount detail={seesCosts && line.birimFiyat > 0 && unitPriceText(line)}>
                  {formatQuantityWithUnit(line.birim, line.miktar)}
                </RowAmount>
              }
            />
          </li>
        );
      })}
    </RowList>
  );
}

/**
 * How one step looks and what it does. Without `look` the button keeps the plain style of the
 * library.
 */
interface StepButton {
  label: string;
  look?: Pick<ButtonProps, 'variant' | 'color'>;
  icon?: Icon;
  /**
   * Called through `runOnce`, except for the PDF, which is called directly.
   */
  take: () => unknown;
}

/**
 * Turns the steps from `purchaseSteps` into buttons, in the order in which they come. Which steps
 * are open is decided there; here only their look, their action and the waiting are settled.
 */
function PurchaseActions({ purchase }: { purchase: PurchaseRecord }) {
  const session = useAppState();
  const { repository } = session;
  const rights = usePurchasingRights();
  const { isOwner } = useRights();
  const cards = useLive(session.activeStockCards);
  const { seesAccounts, seesCosts } = rights;
  // `EMPTY` completes without a value, so the wholesalers aren't read for somebody who doesn't see
  // accounts. The right is among the dependencies, so that the watch starts over when it changes.
  const suppliers = useWatch(
    () => (seesAccounts ? watchSuppliers(repository) : EMPTY),
    [repository, seesAccounts],
  ).value;
  // One `busy` serves all the steps: while an approval is running, rejecting and cancelling are
  // disabled too.
  const [busy, runOnce] = useBusy();

  const main = { variant: 'contained' } as const;
  const second = { variant: 'outlined' } as const;
  // The key type takes the steps that are plain strings, so a new one without an entry here
  // doesn't compile. The waiting step is an object and stays out.
  const buttons: Record<Extract<PurchaseStep, string>, StepButton> = {
    onayla: { label: 'Onayla', look: main, take: () => approvePurchase(purchase) },
    reddet: { label: 'Reddet', look: second, take: () => rejectPurchase(purchase) },
    siparis: {
      label: 'Sipariş ver',
      look: main,
      icon: IconSend,
      // The button is disabled until the wholesalers are there; the check here also satisfies the
      // type. Missing cards don't hold the order up, an empty list is passed for them.
      take: () => suppliers && orderPurchase(purchase, suppliers, cards ?? []),
    },
    kabul: {
      label: purchase.durum === 'kismen' ? 'Kalanı teslim al' : 'Mal geldi',
      look: main,
      icon: IconInventory,
      take: () => receivePurchase(purchase),
    },
    pdf: {
      label: "Sipariş PDF'i (WhatsApp)",
      look: second,
      icon: IconPdf,
      // `void` drops the result, so nobody waits for the PDF.
      take: () => void openPurchaseOrderPdf({ purchase, business: repository.business, seesCosts }),
    },
    kapat: { label: 'Eksikle kapat', take: () => closePurchaseShort(purchase) },
    iptal: { label: 'İptal et', look: { color: 'error' }, take: () => cancelPurchase(purchase) },
  };

  return (
    <div className={styles.actions}>
      {purchaseSteps(purchase, { uid: repository.person.id, isOwner, rights }).map((step) => {
        // A step that is an object carries a sentence instead of an action. Returning here leaves
        // only strings for the lookup in `buttons`. The fixed key allows for one such step at a
        // time.
        if (typeof step === 'object') return <p key="bekle">{step.bekle}</p>;
        const { label, look, icon: Picture, take } = buttons[step];
        // Ordering also waits for the wholesalers. The PDF is exempt from both waits and can be
        // opened while another step runs.
        const waits = busy || (step === 'siparis' && !suppliers);
        return (
          <Button
            key={step}
            {...look}
            startIcon={Picture && <Picture />}
            disabled={waits && step !== 'pdf'}
            onClick={step === 'pdf' ? take : () => runOnce(take)}
          >
            {label}
          </Button>
        );
      })}
    </div>
  );
}
