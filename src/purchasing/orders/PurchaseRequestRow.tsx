/*
 * Draws one purchase as a tappable list row: a preview of its items as the title, then a state
 * note and a line joining subtitle, day and amount. It holds no state and asks for no rights; the
 * caller settles through its props whether money may show and where a tap leads.
 */
import type { StatusTone } from '#/kit/statusTone';
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import {
  firstItemsPreview,
  type PurchaseRecord,
  purchaseRequestSubtitle,
  purchaseStateLabel,
} from '#/model/purchase';
import styles from './PurchaseRequestRow.module.css';

interface PurchaseRequestRowProps {
  purchase: PurchaseRecord;
  /**
   * Follows the viewer's rights, but is not enough alone: a purchase whose tutar is 0 still shows
   * no amount.
   */
  showsAmount: boolean;
  onTap: () => void;
}

const purchaseStateTones: Record<PurchaseRecord['durum'], StatusTone> = {
  onayda: 'uyari',
  onaylandi: 'uyari',
  kismen: 'uyari',
  siparis: 'bilgi',
  tamam: 'tamam',
  red: 'sonuk',
  iptal: 'sonuk',
};

export function PurchaseRequestRow({ purchase, showsAmount, onTap }: PurchaseRequestRowProps) {
  const { siparisTarihi, tarih, tutar, durum } = purchase;
  return (
    <ListRow
      title={<span className={styles.items}>{firstItemsPreview(purchase)}</span>}
      detail={
        <>
          <span className={styles.state}>
            <StatusNote tone={purchaseStateTones[durum]}>{purchaseStateLabel(purchase)}</StatusNote>
          </span>
          {joinNonBlankWithDot([
            purchaseRequestSubtitle(purchase),
            formatDayMonth(siparisTarihi ?? tarih),
            showsAmount && tutar > 0 ? formatLira(tutar) : '',
          ])}
        </>
      }
      isEntry
      onTap={onTap}
    />
  );
}
