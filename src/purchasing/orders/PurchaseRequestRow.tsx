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
import { purchaseStateTones } from '#/purchasing/orders/purchaseStateTones';

interface PurchaseRequestRowProps {
  purchase: PurchaseRecord;
  showsAmount: boolean;
  onTap: () => void;
}

export function PurchaseRequestRow({ purchase, showsAmount, onTap }: PurchaseRequestRowProps) {
  const { siparisTarihi, tarih, tutar, durum } = purchase;
  return (
    <ListRow
      title={purchaseRequestSubtitle(purchase)}
      detail={joinNonBlankWithDot([
        formatDayMonth(siparisTarihi ?? tarih),
        firstItemsPreview(purchase),
        showsAmount && tutar > 0 ? formatLira(tutar) : '',
      ])}
      trailing={<StatusNote tone={purchaseStateTones[durum]}>{purchaseStateLabel(purchase)}</StatusNote>}
      isEntry
      isShort
      onTap={onTap}
    />
  );
}
