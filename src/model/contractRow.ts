import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type ContractRecord, contractPeriodLabel } from '#/model/contract';

/** "12.000 ₺ dönemlik"; nothing when the visits are free. */
export const contractFeeText = ({ ucret, ucretTuru }: ContractRecord) =>
  ucret > 0 ? `${formatLira(ucret)} ${ucretTuru === 'ziyaret' ? 'ziyaret başı' : 'dönemlik'}` : '';

/** `visit`: when the one is that stands in the calendar already. */
export function contractRowTexts(one: ContractRecord, visit?: Date) {
  const { sonrakiZiyaret, ziyaretSayisi } = one;
  return {
    title: joinNonBlankWithDot([one.musteriAd, one.ad]),
    detail: joinNonBlankWithDot([
      contractPeriodLabel(one.periyotAy),
      visit ? `takvimde ${formatDayMonth(visit)}` : '',
      one.durum === 'aktif' && sonrakiZiyaret ? `sonraki ${formatDayMonth(sonrakiZiyaret)}` : '',
      contractFeeText(one),
      ziyaretSayisi > 0 ? `${ziyaretSayisi} ziyaret` : '',
    ]),
  };
}
