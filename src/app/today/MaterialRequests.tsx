/*
 * Offers two views of the same live list of material requests: a full card with a row for each,
 * and a short notice that gives the number and a few summaries. Both take their tap and arrow from
 * one shared value, which is settled when the module loads.
 */
import { useAppState } from '#/account/appState';
import { openBusinessMenuEntry } from '#/app/businessMenu/openBusinessMenuEntry';
import { menuPages } from '#/app/menuPages';
import { ListCard } from '#/app/today/ListCard';
import { useLive } from '#/data/useLive';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { IconBadge } from '#/kit/views/IconBadge';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { WarningCard } from '#/kit/views/WarningCard';
import { materialRequestSummary } from '#/model/materialRequest';
import IconInventory from '~icons/ic/outline-inventory-2';
import IconCart from '~icons/ic/outline-shopping-cart';
import styles from './MaterialRequests.module.css';

/**
 * Without a page for this menu entry the value stays falsy, and no function is made that would
 * lead nowhere.
 */
const openRequests = menuPages.talepler && (() => openBusinessMenuEntry({ key: 'talepler' }));
/**
 * Tap and arrow travel together, so a row shows an arrow just when it can be opened. Spreading a
 * falsy value adds no props, which leaves plain rows.
 */
const leadsOn = openRequests && { onTap: openRequests, trailing: rowArrow };

/** The depot's own work, one by one. */
export function DepotRequests() {
  // An empty list keeps its card and shows the notice inside it; ListCard drops the badge for a
  // count of 0.
  const requests = useLive(useAppState().openMaterialRequests);
  return (
    <ListCard title="Malzeme talepleri" count={requests.length}>
      <div className={styles.rows}>
        {requests.length === 0 && (
          <IconNoticeRow
            icon={IconInventory}
            message="Bekleyen malzeme talebi yok. Usta sahadan ek malzeme isteyince burada görünür."
          />
        )}
        {requests.map((request) => (
          <ListRow
            key={request.id}
            title={materialRequestSummary(request)}
            detail={joinNonBlankWithDot([request.ustaAd, request.musteriAd])}
            {...leadsOn}
          />
        ))}
      </div>
    </ListCard>
  );
}

/** For everybody else: that the depot has work. */
export function OpenRequestsNotice() {
  const requests = useLive(useAppState().openMaterialRequests);
  // Comes after the hooks, which have to run on each render. Of five requests the title says five,
  // while the detail names the first three.
  if (requests.length === 0) return null;
  return (
    <WarningCard>
      <ListRow
        leading={<IconBadge icon={IconCart} />}
        title={`${requests.length} malzeme talebi`}
        detail={requests.slice(0, 3).map(materialRequestSummary).join(' · ')}
        isEntry
        {...leadsOn}
      />
    </WarningCard>
  );
}
