import { useQuery } from '#/account/useQuery';
import { watchReservationsOfItem } from '#/data/stockQueries';
import { Card } from '#/kit/frames/Card';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { StockCardRecord } from '#/model/stockCard';
import { availableQuantity } from '#/model/stockLevel';
import { reservedQuantity } from '#/model/stockReservation';
import { reservationCaption } from '#/stock/card/reservationCaption';
import styles from './StockReservationsPanel.module.css';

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
