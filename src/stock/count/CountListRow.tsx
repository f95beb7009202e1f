/*
 * Shows one stock count as a card that opens the count's page when tapped. The icon tells a
 * vehicle from a depot, the detail line gathers date, counter, scope, progress and difference, and
 * the note at the end shows the state in a tone looked up by state.
 */
import { useRights } from '#/account/appState';
import { pushScreen } from '#/kit/pages/pageStack';
import type { StatusTone } from '#/kit/statusTone';
import { formatDayNearNow } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { IconBadge } from '#/kit/views/IconBadge';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import {
  countedLineCount,
  countLocationLabel,
  countScopeLabel,
  countStateLabel,
  type StockCount,
} from '#/model/stockCount';
import { stockCountPage } from '#/stock/pages';
import IconTruck from '~icons/ic/outline-local-shipping';
import IconWarehouse from '~icons/ic/outline-warehouse';
import styles from './CountListRow.module.css';

/**
 * States without an entry get the tone 'sonuk' where the map is read.
 */
const tones: Partial<Record<StockCount['durum'], StatusTone>> = {
  yeniden: 'uyari',
  sebep: 'uyari',
  onayda: 'uyari',
  tamam: 'tamam',
};

export function CountListRow({ count }: { count: StockCount }) {
  const { seesCosts } = useRights();
  const { durum, baslangic, farkTutari } = count;
  // The difference is shown in these two states, and then only to someone who sees costs and when
  // it is above zero.
  const isCompared = durum === 'onayda' || durum === 'tamam';
  // A part that doesn't apply is passed as "" and drops out of the joined text. With 3 of 12 lines
  // counted the progress part reads "3/12 kalem".
  const detail = joinNonBlankWithDot([
    baslangic ? formatDayNearNow(baslangic, new Date()) : '',
    count.sayanAd,
    count.kapsam === 'kategori' ? countScopeLabel(count) : '',
    `${countedLineCount(count)}/${Object.keys(count.satirlar).length} kalem`,
    isCompared && seesCosts && farkTutari > 0 ? `fark ${formatLira(farkTutari)}` : '',
  ]);
  return (
    <div className={styles.card}>
      <ListRow
        isEntry
        leading={<IconBadge icon={count.konum === 'arac' ? IconTruck : IconWarehouse} />}
        title={countLocationLabel(count)}
        detail={detail}
        trailing={<StatusNote tone={tones[durum] ?? 'sonuk'}>{countStateLabel(count)}</StatusNote>}
        onTap={() => pushScreen(stockCountPage, { countId: count.id })}
      />
    </div>
  );
}
