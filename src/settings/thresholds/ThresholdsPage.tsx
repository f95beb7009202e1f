import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import type { Icon } from '#/kit/views/icon';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { SkeletonLines } from '#/kit/views/SkeletonBar';
import type { UserRecord } from '#/model/user';
import { editCountLimit, editPaymentLimit, editPurchaseLimit } from '#/settings/thresholds/AmountLimitDialog';
import { editQuoteLimit } from '#/settings/thresholds/QuoteLimitDialog';
import { type Threshold, thresholdRows } from '#/settings/thresholds/thresholdRows';
import IconInventory from '~icons/ic/outline-inventory';
import IconNotifications from '~icons/ic/outline-notifications-active';
import IconRequestQuote from '~icons/ic/outline-request-quote';
import IconShoppingCart from '~icons/ic/outline-shopping-cart';
import styles from './ThresholdsPage.module.css';

const thresholds: Record<Threshold, { icon: Icon; edit: (business: UserRecord) => unknown }> = {
  quote: { icon: IconRequestQuote, edit: editQuoteLimit },
  purchase: { icon: IconShoppingCart, edit: editPurchaseLimit },
  count: { icon: IconInventory, edit: editCountLimit },
  payment: { icon: IconNotifications, edit: editPaymentLimit },
};

/** From which amounts on work waits for an approval or is told to the owner. */
export function ThresholdsPage() {
  const person = useCurrentUser();
  const business = useBusiness();
  const areHere = useLive(useAppState().settingsAreHere);
  return (
    <>
      <TopBar title={business.isletme ? 'Onay ve uyarı sınırları' : 'Uyarı sınırları'} />
      <PageWidthBox>
        <div className={styles.body}>
          <p className={styles.introduction}>
            {business.isletme
              ? 'Bu tutarlara göre iş onaya gider ya da sana bildirim gelir. İstediğin zaman değiştirebilirsin.'
              : 'Sayımda bu tutarı aşan fark çıkarsa kalem bir kez yeniden sayılır. İstediğin zaman değiştirebilirsin.'}
          </p>
          {!areHere && <SkeletonLines count={4} />}
          {(areHere ? thresholdRows(person, business) : []).map(({ threshold, title, subtitle }) => (
            <NavigationCard
              key={threshold}
              icon={thresholds[threshold].icon}
              title={title}
              subtitle={subtitle}
              onTap={() => thresholds[threshold].edit(business)}
            />
          ))}
        </div>
      </PageWidthBox>
    </>
  );
}
