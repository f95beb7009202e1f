import { useQuery } from '#/account/useQuery';
import { watchReservationsOfItem } from '#/data/stockQueries';
import { Card } from '#/kit/frames/Card';
import { formatDayMonthTime } from '#/kit/text/dates';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StockCardRecord } from '#/model/stockCard';
import { availableQuantity } from '#/model/stockLevel';
import { reservedQuantity, type StockReservation } from '#/model/stockReservation';
import styles from './StockReservationsPanel.module.css';

/** "Ayşe Demir işi · Mehmet · 3 Mart 14:30" */
const reservationCaption = ({ musteriAd, neden, ustaAd, zaman }: StockReservation): string =>
  joinNonBlankWithDot([
    musteriAd ? `${musteriAd} işi` : neden || 'Malzeme listesi',
    ustaAd,
    zaman ? formatDayMonthTime(zaman) : '',
  ]);

/** For whom material is kept back. */
export function StockReservationsPanel({ card }: { card: StockCardRecord }) {
  const { value = [] } = useQuery(watchReservationsOfItem, card.id);
  const said = (quantity: number) => formatQuantityWithUnit(card.birim, quantity);
  return (
    <Card>
      <b>
        İşlere ayrılan: {said(card.rezerve)} · kullanılabilir {said(availableQuantity(card))}
      </b>
      <ul className={styles.reservations}>
        {value.map((reservation) => (
          <li key={reservation.id}>
            <span>{reservationCaption(reservation)}</span>
            <b>{said(reservedQuantity(reservation, card.id))}</b>
          </li>
        ))}
      </ul>
      <small className={styles.note}>
        Malzeme listesi ustaya teslim edilip stoktan düşünce ayırma kalkar.
      </small>
    </Card>
  );
}
