import { formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StockReservation } from '#/model/stockReservation';

/** "Ayşe Demir işi · Mehmet · 3 Mart 14:30" */
export const reservationCaption = ({ musteriAd, neden, ustaAd, zaman }: StockReservation): string =>
  joinNonBlankWithDot([
    musteriAd ? `${musteriAd} işi` : neden || 'Malzeme listesi',
    ustaAd,
    zaman ? formatDayMonthTime(zaman) : '',
  ]);
