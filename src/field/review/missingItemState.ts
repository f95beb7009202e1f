import { formatDayMonthTime } from '#/kit/text/dates';
import type { MissingItem } from '#/model/missingItem';

export const missingItemState = ({ kapanis, foto }: MissingItem, isWithTechnician: boolean) =>
  kapanis
    ? `Usta kapattı · ${formatDayMonthTime(kapanis)}${foto ? '' : ' · fotoğraf yok'}`
    : isWithTechnician
      ? 'Ustada'
      : 'Açık';
