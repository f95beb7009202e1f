import { formatDayMonthTime } from '#/kit/text/dates';
import type { MissingItem } from '#/model/missingItem';

export const missingItemState = ({ kapanis, foto }: MissingItem) =>
  kapanis ? `Usta kapattı · ${formatDayMonthTime(kapanis)}${foto ? '' : ' · fotoğraf yok'}` : 'Ustada';
