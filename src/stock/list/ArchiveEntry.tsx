/*
 * Shows the way into the stock archive with the number of cards in it, and follows the live list
 * of passive cards.
 */
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { pushScreen } from '#/kit/pages/pageStack';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { stockArchivePage } from '#/stock/pages';
import IconArchive from '~icons/ic/outline-archive';

/** Below the products, while some have been taken off the list. */
export function ArchiveEntry() {
  const archived = useLive(useAppState().passiveStockCards);
  // With an empty archive there is no entry at all, rather than one that says 0.
  if (archived.length === 0) return null;
  return (
    <NavigationCard
      icon={IconArchive}
      title={`Arşiv (${archived.length})`}
      subtitle="Arşive alınan kartlar; geri alınabilir."
      onTap={() => void pushScreen(stockArchivePage)}
    />
  );
}
