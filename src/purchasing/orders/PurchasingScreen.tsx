/*
 * Shows purchases grouped by how far they have come, topped by a card that proposes a request for
 * products running short. PurchasingScreen queries the purchases and follows the stock cards,
 * works out the shortages from both and hands them to Purchases, which spreads the list over
 * Sections. Rights are read where they matter: seesPurchases governs the request buttons and the
 * shortage card, seesCosts the amounts and the approval note. Nothing is changed here; rows and
 * buttons only push another page with its starting values.
 */
import Button from '@mui/material/Button';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchPurchases } from '#/data/purchaseQueries';
import { useLive } from '#/data/useLive';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowsCard } from '#/kit/frames/RowsCard';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { NotOpenedView } from '#/kit/views/NotOpenedView';
import { StatusNote } from '#/kit/views/StatusNote';
import { WarningCard } from '#/kit/views/WarningCard';
import { isPurchaseOrderOpen, type PurchaseRecord } from '#/model/purchase';
import { PurchaseRequestRow } from '#/purchasing/orders/PurchaseRequestRow';
import { approvalIsUnknownText } from '#/purchasing/orders/purchaseRequest';
import {
  computeShortageLines,
  isOpenPurchaseState,
  type ShortageLine,
  shortageLineText,
} from '#/purchasing/orders/shortageLines';
import { purchasePage, purchaseRequestPage } from '#/purchasing/pages';
import { usePurchasingRights } from '#/purchasing/usePurchasingRights';
import IconCartAdd from '~icons/ic/outline-add-shopping-cart';
import IconCart from '~icons/ic/outline-shopping-cart';
import IconTrendingDown from '~icons/ic/round-trending-down';
import styles from './PurchasingScreen.module.css';

export function PurchasingScreen() {
  const { activeStockCards } = useAppState();
  // May still be undefined when the purchases are already there. Shortages are then worked out
  // from an empty list, so the page need not wait for the cards and is drawn again once they
  // arrive.
  const cards = useLive(activeStockCards);
  const purchases = useQuery(watchPurchases);
  const { seesPurchases } = usePurchasingRights();

  // Checked before the value, so a failed query shows the retry view whatever else is there. The
  // hooks above have to stay ahead of this return, as React needs them in the same order on each
  // render.
  if (purchases.error)
    return (
      <>
        <TopBar title="Satın alma" />
        <NotOpenedView message="Satın alma açılamadı." onRetry={purchases.retry} />
      </>
    );
  return (
    <>
      <TopBar title="Satın alma" />
      <PageWidthBox>
        {purchases.value ? (
          <Purchases
            purchases={purchases.value}
            shortages={computeShortageLines(cards ?? [], purchases.value)}
          />
        ) : (
          <LoadingView />
        )}
      </PageWidthBox>
      {seesPurchases && (
        <FloatingAction
          icon={IconCartAdd}
          label="Talep aç"
          onPressed={() => pushScreen(purchaseRequestPage, { lines: [], reason: '' })}
        />
      )}
    </>
  );
}

interface PurchasesProps {
  purchases: readonly PurchaseRecord[];
  shortages: readonly ShortageLine[];
}

function Purchases({ purchases, shortages }: PurchasesProps) {
  const { seesPurchases } = usePurchasingRights();
  // Picks one state exactly and keeps the order of the list. The last two sections use the model's
  // predicates instead, and "Biten" is cut to its first 25, so finished purchases can't make the
  // page grow without end.
  const inState = (durum: PurchaseRecord['durum']) => purchases.filter((one) => one.durum === durum);
  return (
    <PageColumn>
      {shortages.length > 0 && seesPurchases && <ShortageCard shortages={shortages} />}
      {purchases.length === 0 && shortages.length === 0 && (
        <EmptyState
          icon={IconCart}
          title="Henüz satın alma yok"
          message={
            seesPurchases
              ? 'Eksilen ürün için talep aç; uyarı sınırına inen ürünler burada önerilir.'
              : 'Depo talep açınca burada görünür.'
          }
        />
      )}
      <Section title="Onay bekleyen" tone="uyari" purchases={inState('onayda')} />
      <Section title="Sipariş verilecek" tone="uyari" purchases={inState('onaylandi')} />
      <Section title="Yolda" tone="bilgi" purchases={purchases.filter(isPurchaseOrderOpen)} />
      <Section title="Biten" purchases={purchases.filter((one) => !isOpenPurchaseState(one)).slice(0, 25)} />
      <ApprovalNote />
    </PageColumn>
  );
}

/**
 * Names at most three products, but counts and requests them all: with 5 shortages it says 5,
 * names 3 and opens a request with 5 lines. Shown only for a list that isn't empty.
 */
function ShortageCard({ shortages }: Pick<PurchasesProps, 'shortages'>) {
  return (
    <WarningCard>
      <div className={styles.shortages}>
        <IconTrendingDown aria-hidden />
        <span className={styles.texts}>
          <b>{shortages.length} ürün uyarı sınırında</b>
          <small>{shortages.slice(0, 3).map(shortageLineText).join(' · ')}</small>
        </span>
        <Button
          variant="contained"
          onClick={() => pushScreen(purchaseRequestPage, { lines: shortages, reason: 'Azalan stok' })}
        >
          Talep aç
        </Button>
      </div>
    </WarningCard>
  );
}

interface SectionProps {
  title: string;
  /** Without one, nothing waits here and nothing is counted. */
  tone?: 'uyari' | 'bilgi';
  purchases: readonly PurchaseRecord[];
}

/**
 * An empty group vanishes with its heading, so a count of 0 is never shown. The count appears only
 * with a tone, which is why the shortened "Biten" list carries no number.
 */
function Section({ title, tone, purchases }: SectionProps) {
  const { seesCosts } = usePurchasingRights();
  if (purchases.length === 0) return null;
  return (
    <section>
      <SectionHeading
        title={title}
        trailing={tone && <StatusNote tone={tone}>{purchases.length}</StatusNote>}
      />
      <RowsCard>
        {purchases.map((purchase) => (
          <PurchaseRequestRow
            key={purchase.id}
            purchase={purchase}
            showsAmount={seesCosts}
            onTap={() => pushScreen(purchasePage, { purchaseId: purchase.id })}
          />
        ))}
      </RowsCard>
    </section>
  );
}

/**
 * The limit is an amount of money, so who may not see costs reads the general sentence without it.
 * For the others the text says "above": a total equal to satinAlmaEsigi needs no approval, which
 * agrees with the strict comparison in estimateText. The owner's ending differs because an owner's
 * own request skips approval.
 */
function ApprovalNote() {
  const { satinAlmaEsigi } = useBusiness();
  const { isOwner } = useRights();
  const { seesCosts } = usePurchasingRights();
  if (!seesCosts) return <Note>{approvalIsUnknownText}</Note>;
  return (
    <Note>
      Birlikte istenenlerin toplamı {formatLira(satinAlmaEsigi)} üstündeyse talepler patron ya da müdür
      onayına gider
      {isOwner ? '; senin açtığın talep onaya gitmez.' : '.'}
    </Note>
  );
}
