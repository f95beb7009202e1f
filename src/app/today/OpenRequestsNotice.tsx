/*
 * Tells in a single row how many material requests are open and leads to their menu page; with
 * none open it draws nothing.
 */
import { useAppState } from '#/account/appState';
import { openBusinessMenuEntry } from '#/app/businessMenu/openBusinessMenuEntry';
import { useLive } from '#/data/useLive';
import { IconBadge } from '#/kit/views/IconBadge';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { WarningCard } from '#/kit/views/WarningCard';
import { materialRequestSummary } from '#/model/materialRequest';
import IconCart from '~icons/ic/outline-shopping-cart';

/** For those who don't keep the depot: that it has work. */
export function OpenRequestsNotice() {
  const requests = useLive(useAppState().openMaterialRequests);
  // Has to stay below the hooks, or their order would change as soon as the list fills or empties.
  if (requests.length === 0) return null;
  // The title counts the full list, but the detail stops at three summaries to stay short: seven
  // requests read as seven, with three described.
  return (
    <WarningCard>
      <ListRow
        leading={<IconBadge icon={IconCart} />}
        title={`${requests.length} malzeme talebi`}
        detail={requests.slice(0, 3).map(materialRequestSummary).join(' · ')}
        isEntry
        trailing={rowArrow}
        onTap={() => openBusinessMenuEntry({ key: 'talepler' })}
      />
    </WarningCard>
  );
}
