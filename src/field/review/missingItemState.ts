import { formatDate } from '#/kit/text/dates';
import type { MissingItem } from '#/model/missingItem';

export const missingItemState = ({ kapanis, foto }: MissingItem) =>
  kapanis
    ? `Usta kapattı · ${formatDate(kapanis, 'd MMMM HH:mm')}${foto ? '' : ' · fotoğraf yok'}`
    : 'Ustada';
