import { clockOf } from '#/kit/text/calendar';
import { formatDateLong, formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type ContractRecord, contractPeriodLabel, nextContractVisit } from '#/model/contract';

/** "12.000 ₺ dönemlik"; nothing when the visits are free. */
export const contractFeeText = ({ ucret, ucretTuru }: ContractRecord) =>
  ucret > 0 ? `${formatLira(ucret)} ${ucretTuru === 'ziyaret' ? 'ziyaret başı' : 'dönemlik'}` : '';

/** `visit`: when the one is that stands in the calendar already. A year later it would read the same. */
export function contractRowTexts(one: ContractRecord, now: Date, visit?: Date) {
  const { durum, sonrakiZiyaret, bitis, ziyaretSayisi } = one;
  const next = nextContractVisit(one);
  const endsFirst = durum === 'aktif' && sonrakiZiyaret && !next && bitis;
  return {
    title: joinNonBlankWithDot([one.musteriAd, one.ad]),
    detail: joinNonBlankWithDot([
      contractPeriodLabel(one.periyotAy),
      visit ? `takvimde ${dayOf(visit, now)}` : '',
      next ? `sonraki ${dayOf(next, now, visit)}` : '',
      endsFirst ? `bitiş ${dayOf(endsFirst, now, visit)}` : '',
      contractFeeText(one),
      ziyaretSayisi > 0 ? `${ziyaretSayisi} ziyaret` : '',
    ]),
  };
}

/** With its year, unless that is one of these days'. */
function dayOf(date: Date, ...near: (Date | undefined)[]): string {
  const isNear = near.some((one) => one && clockOf(one).year === clockOf(date).year);
  return isNear ? formatDayMonth(date) : formatDateLong(date);
}
